import { EmptyState } from "../../../components";
import { t } from "../../../core/translator";
import { type RouteEntry, Routes, useLocation, useParams } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import {
  LIST_HISTORY,
  LIST_INSTANCES,
  LIST_REVIEW_BY_GROUP,
  TIME_TEMP_INSTANCES,
} from "../../navigation/paths";
import {
  ListDisplayQueryWrapper,
  ReviewModeListDisplayQueryWrapper,
} from "../checklist/ListDisplayQueryWrapper";
import { ItemAuditDisplayQueryWrapper } from "../history/ItemAuditDisplayQueryWrapper";
import { ReviewCompletionReport } from "../history/ReviewCompletionReport";

const OpenList = () => {
  const { id = "" } = useParams<"id">();
  return <ListDisplayQueryWrapper key={id} listInstanceId={id} />;
};

const ReviewedList = () => {
  const { id = "" } = useParams<"id">();
  return <ReviewModeListDisplayQueryWrapper key={id} listInstanceId={id} />;
};

const exactly = (path: string, component: RouteEntry["component"]): RouteEntry => ({
  path,
  component,
  exact: true,
});

const CONTENT: readonly RouteEntry[] = [
  exactly(LIST_REVIEW_BY_GROUP.DAY, ReviewCompletionReport),
  exactly(LIST_REVIEW_BY_GROUP.LIST, ReviewCompletionReport),
  exactly(LIST_HISTORY, ReviewCompletionReport),
  exactly(`${LIST_HISTORY}/listInstances/:id`, ReviewedList),
  exactly(`${LIST_INSTANCES}/:id`, OpenList),
  exactly(`${TIME_TEMP_INSTANCES}/:id`, OpenList),
  exactly(`${LIST_INSTANCES}/items/:itemId`, ItemAuditDisplayQueryWrapper),
  exactly(`${TIME_TEMP_INSTANCES}/items/:itemId`, ItemAuditDisplayQueryWrapper),
];

/** What stands beside a column of lists: whatever the route has opened. */
export const ListInstanceContentRoute = () => <Routes routes={CONTENT} fallback={<NoSelectedListState />} />;

const NoSelectedListState = () => {
  const { workflowId } = parseQuery(useLocation().search);
  return workflowId === undefined ? (
    <EmptyState
      header={t("Get started, select a list.")}
      caption={t("Completing tasks contributes to the team's success.")}
    />
  ) : (
    <EmptyState
      icon="sun-snowflake"
      header={t("Select a process.")}
      caption={t("Handling food safely protects you and your customers.")}
    />
  );
};
