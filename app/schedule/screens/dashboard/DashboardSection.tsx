import type { ComponentProps, ReactElement, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Loader } from "../../../components";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { t } from "../../../core/translator";
import { type Query, QueryState } from "../../../graphql/client";
import { DashboardHeader } from "../../components/DashboardHeader";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";

interface Props<Data> extends ComponentProps<typeof DashboardHeader> {
  /** The result of `useDashboardQuery`. */
  readonly query: Query<unknown>;
  /** What the section makes of the query's answer. */
  readonly data: Data | null | undefined;
  /** A name from `LOG_INDICES`. */
  readonly signature: string;
  readonly empty: ReactElement;
  readonly children: (data: Data) => ReactNode;
}

/** A part of the dashboard: its title and its content, or the reason why there is none. */
export const DashboardSection = <Data,>({
  query,
  data,
  signature,
  empty,
  children,
  ...header
}: Props<Data>) => (
  <View style={styles.section}>
    <DashboardHeader {...header} />
    <LoadingLogger
      loggerName="logScheduling"
      signature={signature}
      isLoading={query.loading && query.data === null}
    >
      <QueryState
        query={query}
        data={data}
        loading={<Loader />}
        empty={empty}
        failed={
          <SomethingWentWrong
            caption={t("Unable to load %{title}.", { title: header.title })}
            showIcon={false}
            retry={query.retry}
          />
        }
      >
        {children}
      </QueryState>
    </LoadingLogger>
  </View>
);

const styles = StyleSheet.create({ section: { gap: 8 } });
