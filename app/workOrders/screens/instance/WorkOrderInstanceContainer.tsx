/*
 * Shows the open work order named in the path, with tabs that switch between its items and its
 * posts. The outer component only reads the id, and the inner one runs the live query and holds on
 * to the latest answer, so that a new read doesn't unmount a half-filled form. The tabs change the
 * path, and the nested routes draw what belongs to it.
 */
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { RecordPage, useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_INSTANCES } from "../../../items/navigation/paths";
import { ListDisplayPlaceholder } from "../../../lists/components/ListDisplayPlaceholder";
import { ListInstanceNotFound } from "../../../lists/components/ListInstanceNotFound";
import { UnpostedComment } from "../../../logbook/writing/UnpostedComment";
import { type RouteEntry, Routes, useHistory, useParams } from "../../../router";
import { WorkOrderFrame } from "../../components/WorkOrderFrame";
import { WorkOrderInstancePostsContainer } from "../posts/WorkOrderInstancePostsContainer";
import { WorkOrderPropertiesContainer } from "../properties/WorkOrderPropertiesContainer";
import type { WorkOrderInstanceContainerQuery } from "./__generated__/WorkOrderInstanceContainerQuery.graphql";
import { WorkOrderTabs } from "./WorkOrderTabs";

/**
 * Asks for the note ids itself although the tabs' fragment has them too: Relay masks a fragment's
 * fields, so this component couldn't read them from there.
 */
const query = graphql`
  query WorkOrderInstanceContainerQuery($filter: WorkOrderInstancesFilter, $mode: ModeInput) {
    workOrderInstances(filter: $filter, mode: $mode) {
      id
      notes {
        id
      }
      ...Header_instance
      ...WorkOrderMetadata_instance
      ...WorkOrderTabs_instance
    }
  }
`;

/**
 * Both are exact, so a path that ends in `/posts` can't match the second route, and their order
 * doesn't matter.
 */
const TABS: readonly RouteEntry[] = [
  {
    path: `${WORK_ORDER_INSTANCES}/:workOrderInstanceId/posts`,
    exact: true,
    component: WorkOrderInstancePostsContainer,
  },
  {
    path: `${WORK_ORDER_INSTANCES}/:workOrderInstanceId`,
    exact: true,
    component: WorkOrderPropertiesContainer,
  },
];

/** The work order in the path, with its items or its posts. */
export const WorkOrderInstanceContainer = () => {
  // The id is also the key below. Without it, the answer kept for one work order could appear
  // under the id of the next until that one is read.
  const { workOrderInstanceId = "" } = useParams<"workOrderInstanceId">();
  return <WorkOrderInstance key={workOrderInstanceId} id={workOrderInstanceId} />;
};

/**
 * Outlives the deletion of its work order. The record is then undefined and its notes become null,
 * which `useLatestAnswer` takes as no new answer and so keeps the last list. If there were two
 * posts, both ids remain, and the not-found page draws an `UnpostedComment` for each, so that text
 * begun under them isn't lost with the work order.
 */
const WorkOrderInstance = ({ id }: { readonly id: string }) => {
  const history = useHistory();
  const result = useLiveQuery<WorkOrderInstanceContainerQuery>(query, { filter: { instanceIds: [id] } });
  // Keeps it mounted while it is read for another person, since something may be half entered.
  const workOrder = useLatestAnswer(result)?.workOrderInstances?.[0];
  // Somebody may be commenting on one when the work order is deleted.
  const posts = useLatestAnswer({ data: workOrder?.notes ?? null, error: null });
  const close = () => history.goUp(WORK_ORDER_INSTANCES);
  return (
    <RecordPage
      title={t("Work Orders")}
      parent={close}
      isBesideColumn
      query={result}
      data={workOrder}
      loading={<ListDisplayPlaceholder />}
      empty={
        <ListInstanceNotFound>
          {posts?.map((post) => (
            <UnpostedComment key={post.id} noteId={post.id} />
          ))}
        </ListInstanceNotFound>
      }
      failed={t("The work order could not be read")}
    >
      {(instance) => (
        <WorkOrderFrame instance={instance} onPressBackButton={close}>
          <WorkOrderTabs instance={instance} />
          <Routes routes={TABS} />
        </WorkOrderFrame>
      )}
    </RecordPage>
  );
};
