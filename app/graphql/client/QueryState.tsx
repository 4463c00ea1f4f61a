import type { ReactElement, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Button, EmptyState, ErrorState, Loader, OfflineState, Text } from "../../components";
import { t } from "../../core/translator";
import type { Query } from "./useQuery";

interface Props<Data> {
  readonly query: Query<unknown>;
  /** What the screen draws: a field of the query's answer, or rows made from it. */
  readonly data: Data | null | undefined;
  readonly children?: (data: Data) => ReactNode;
  // In the next three, a text goes into the usual message, and an element takes its place.
  /** Shown when the answer has no such record, or no rows. */
  readonly empty?: string | ReactElement;
  readonly failed?: string | ReactElement;
  /** Shown when a query to the server has no connection. */
  readonly offline?: string | ReactElement;
  readonly loading?: ReactElement;
  /** Hides earlier data when reading them again has failed, so that old figures don't pass for today's. */
  readonly mustBeNew?: boolean;
  /** Hides the data without a connection, where each of them only leads to more of the server's. */
  readonly needsConnection?: boolean;
  /** In one line, for a place between other controls. */
  readonly inline?: boolean;
}

/**
 * What a query has come to: its data, also while that is read again, or why there is none. "Nothing here" shows only
 * where an answer said so.
 */
export const QueryState = <Data,>({
  query,
  data,
  children,
  empty,
  failed = t("Something went wrong"),
  offline = t("This shows as soon as there is a connection."),
  loading,
  mustBeNew = false,
  needsConnection = false,
  inline = false,
}: Props<Data>): ReactNode => {
  const { error, retry } = query;
  const isUseless = (mustBeNew && error) || (needsConnection && query.offline);
  const hasData = data != null && !(Array.isArray(data) && data.length === 0);
  if (hasData && !isUseless) return children?.(data);

  if (query.data !== null && !error && !isUseless) {
    if (typeof empty !== "string") return empty;
    return inline ? <Line text={empty} /> : <EmptyState header={empty} />;
  }
  if (!query.offline && (query.loading || !error))
    return loading ?? <Loader delay={300} size={inline ? "small" : "large"} />;

  const reason = query.offline ? offline : failed;
  if (typeof reason !== "string") return reason;
  if (inline) return <Line text={reason} onRetry={retry} />;
  return query.offline ? (
    <OfflineState caption={reason} onRetry={retry} />
  ) : (
    <ErrorState header={reason} onRetry={retry} />
  );
};

const Line = ({ text, onRetry }: { readonly text: string; readonly onRetry?: () => void }) => (
  <View style={styles.line}>
    <Text style={styles.text}>{text}</Text>
    {onRetry && (
      <Button asLink onPress={onRetry}>
        {t("Retry")}
      </Button>
    )}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", minHeight: 48 },
  text: { flexShrink: 1, flexGrow: 1 },
});
