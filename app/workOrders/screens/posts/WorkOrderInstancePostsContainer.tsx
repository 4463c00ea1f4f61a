/*
 * Loads the posts of the work order in the path and offers a login while the area is locked. The
 * outer component only guards, and the inner one runs a live query and passes the notes on to
 * `WorkOrderPosts`, or shows an invitation to write when there are none. Both outcomes share the
 * closing notice and the same way to create a post.
 */
import { graphql } from "react-relay";
import { LoginFirst } from "../../../auth/components/LoginFirst";
import { OwnArea } from "../../../auth/components/OwnArea";
import { Button, EmptyState, usePromisePortal } from "../../../components";
import { NoticeRow } from "../../../components/settingsRows/NoticeRow";
import { t } from "../../../core/translator";
import { NoteLinkType } from "../../../database/entities/notes";
import { QueryState, useLiveQuery, useOwner } from "../../../graphql/client";
import { AddNoteContainer } from "../../../logbook/writing/AddNoteContainer";
import { useParams } from "../../../router";
import { describeClosing } from "../../components/workOrderTexts";
import type { WorkOrderInstancePostsContainerQuery } from "./__generated__/WorkOrderInstancePostsContainerQuery.graphql";
import { WorkOrderPosts } from "./WorkOrderPosts";

/**
 * Relay hides the fields of `Post_note` from whoever runs this query. What `WorkOrderPosts` reads
 * itself, such as the flag type and the ids of author and readers, therefore has to be named here
 * too.
 */
const query = graphql`
  query WorkOrderInstancePostsContainerQuery($filter: WorkOrderInstancesFilter, $mode: ModeInput) {
    workOrderInstances(filter: $filter, mode: $mode) {
      id
      completionTimestamp
      notes {
        id
        flagType
        author {
          id
        }
        noteReaders {
          reader {
            id
          }
        }
        ...Post_note
      }
    }
  }
`;

/** The posts about the work order in the path, for whoever is signed in. */
export const WorkOrderInstancePostsContainer = () => (
  <OwnArea
    title={t("Work Orders")}
    locked={
      <LoginFirst
        header={t("Log in to access posts")}
        caption={t("Viewing posts requires you to log in with your PIN.")}
        buttonText={t("Log in")}
      />
    }
  >
    <Posts />
  </OwnArea>
);

/**
 * Kept apart from the container so that its hooks, the query among them, run only once `OwnArea`
 * draws its children.
 */
const Posts = () => {
  const { workOrderInstanceId: linkId = "" } = useParams<"workOrderInstanceId">();
  const personId = useOwner() ?? "";
  const { showPortal } = usePromisePortal();
  const result = useLiveQuery<WorkOrderInstancePostsContainerQuery>(query, {
    filter: { instanceIds: [linkId] },
  });
  const createPost = () =>
    showPortal(AddNoteContainer, {
      headerTitle: t("New thread"),
      linkId,
      linkType: NoteLinkType.WorkOrder,
      isLogbookVisibilityOptionEnabled: true,
    });
  // The filter names one id, so the first row is the work order. An empty or missing answer leaves
  // this undefined, and then there is neither a notice nor any notes for `QueryState`.
  const workOrder = result.data?.workOrderInstances?.[0];
  // Built before the branches, since a closed work order shows it with and without posts.
  const notice = workOrder?.completionTimestamp ? (
    <NoticeRow icon="lock-outline" text={describeClosing(workOrder.completionTimestamp)} />
  ) : null;
  return (
    <QueryState
      query={result}
      data={workOrder?.notes}
      empty={
        <>
          {notice}
          <PostEmptyState onCreatePost={createPost} />
        </>
      }
      failed={t("The posts could not be read")}
    >
      {(notes) => (
        <WorkOrderPosts notes={notes} notice={notice} personId={personId} onCreatePost={createPost} />
      )}
    </QueryState>
  );
};

const PostEmptyState = ({ onCreatePost }: { readonly onCreatePost: () => void }) => (
  <EmptyState
    icon="forum"
    header={t("Start the conversation.")}
    caption={t(
      "No one has commented on this work order yet. Be the first to share your thoughts or ask a question to keep the project on track.",
    )}
  >
    <Button onPress={onCreatePost}>{t("Write a post")}</Button>
  </EmptyState>
);
