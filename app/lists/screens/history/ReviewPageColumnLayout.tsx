import type { ReactNode } from "react";
import { SideColumn } from "../../../components/SideColumn";
import { useDimensions } from "../../../components/theme";
import { serialiseError } from "../../../core/logging";
import { t } from "../../../core/translator";
import { type Query, QueryState } from "../../../graphql/client";
import { LockedState } from "../../components/columns/LockedState";
import { TroubleShootingState } from "../../components/columns/TroubleShootingState";
import { SideDrawer } from "../../components/SideDrawer";
import { ListInstanceContentRoute } from "../overview/ListInstanceContentRoute";
import { EmptyData } from "./EmptyData";
import { useHistoryRoute } from "./useHistoryRoute";

interface Props<Row> {
  readonly query: Query<unknown>;
  readonly rows: readonly Row[];
  readonly children: (rows: readonly Row[]) => ReactNode;
}

/** A column of the history with the open list beside it, or a summary of how the lists were done. */
export const ReviewPageColumnLayout = <Row,>({ query, rows, children }: Props<Row>) => {
  const { isMobile } = useDimensions();
  const { route, isSignedIn } = useHistoryRoute();
  if (!isSignedIn) return <LockedState listCategory="REVIEW" />;
  const column = (
    <SideColumn>
      <QueryState
        query={query}
        data={rows}
        empty={<EmptyData />}
        failed={<TroubleShootingState error={serialiseError(query.error).message} retry={query.retry} />}
        offline={t("Lists of past days are shown when there is a connection.")}
      >
        {children}
      </QueryState>
    </SideColumn>
  );
  return (
    <SideDrawer
      drawer={column}
      content={<ListInstanceContentRoute />}
      selected={isMobile && route.graphViewOpen ? "graph" : null}
    />
  );
};
