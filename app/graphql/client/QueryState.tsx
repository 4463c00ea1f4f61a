import type { ReactElement, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Button, EmptyState, ErrorState, Loader, OfflineState, Text } from "../../components";
import { t } from "../../core/translator";
import type { Query } from "./useQuery";

interface Props<Data> {
  readonly query: Query<unknown>;
  /** What the query was for: a field of its answer, or rows made from it. */
  readonly data: Data | null | undefined;
  readonly children?: (data: Data) => ReactNode;
  // A text goes into the usual state, an element stands in its place.
  /** There is no such record, or no row. */
  readonly empty?: string | ReactElement;
  readonly failed?: string | ReactElement;
  /** For what the server answers: that it needs a connection. */
  readonly offline?: string | ReactElement;
  readonly loading?: ReactElement;
  /** For figures: earlier ones are not shown as today's when they could not be read again. */
  readonly mustBeNew?: boolean;
  /** For what only leads to more of the server's data: it gives way to `offline`. */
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
