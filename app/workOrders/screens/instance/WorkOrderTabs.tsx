/*
 * Draws the two tabs of a work order and marks the posts as unread when there are some for the
 * person signed in. The path alone decides which tab is selected, so choosing one just pushes a
 * new path.
 */
import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { TabBar } from "../../../components/TabBar";
import { t } from "../../../core/translator";
import { WORK_ORDER_INSTANCES, withId } from "../../../items/navigation/paths";
import { useHistory, useMatch } from "../../../router";
import { getUnreadPosts } from "../../components/posts";
import type { WorkOrderTabs_instance$key } from "./__generated__/WorkOrderTabs_instance.graphql";

const fragment = graphql`
  fragment WorkOrderTabs_instance on WorkOrderInstance {
    id
    notes {
      id
      author {
        id
      }
      noteReaders {
        id
        reader {
          id
        }
      }
    }
  }
`;

/** Switches between the items and the posts of a work order. */
export const WorkOrderTabs = ({ instance }: { readonly instance: WorkOrderTabs_instance$key }) => {
  const { id, notes } = useFragment(fragment, instance);
  const history = useHistory();
  const { authedPersonId } = useAuth();
  const showsPosts = useMatch({ path: `${WORK_ORDER_INSTANCES}/:workOrderInstanceId/posts` }) !== null;
  // Serves as the key of the items tab, and with `/posts` added as that of the other. Since keys
  // are paths, `onSelect` can push the chosen key as it is.
  const path = withId(WORK_ORDER_INSTANCES, id);
  // No mark while the posts are on screen, even if some still count as unread.
  const hasNews = !showsPosts && getUnreadPosts(notes, authedPersonId).length > 0;
  return (
    <TabBar
      tabs={[
        { key: path, title: t("Items") },
        { key: `${path}/posts`, title: t("Posts"), news: hasNews ? t("Unread") : undefined },
      ]}
      selected={showsPosts ? `${path}/posts` : path}
      onSelect={(chosen) => history.push(chosen)}
    />
  );
};
