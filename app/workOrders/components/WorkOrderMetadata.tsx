/*
 * Shows the assigned person of an opened work order above a grid with two times, the one since
 * which it is displayed and its deadline. Both appear as relative dates, and a press on either
 * leads to a toast with a message made from the same timestamp. The banner with the person opens
 * the edit screen as long as the work order isn't closed.
 */
import { graphql, useFragment } from "react-relay";
import { MetadataGrid, MetadataItem } from "../../components/MetadataItem";
import { useCurrent } from "../../components/useCurrent";
import { useMetadataToast } from "../../components/useMetadataToast";
import { t } from "../../core/translator";
import { EDIT_WORK_ORDER, withId } from "../../items/navigation/paths";
import { getRelativeDate, getToastMessage } from "../../lists/components/listTimes";
import { AssignedUserBanner } from "../../people/AssignedUserBanner";
import { useHistory } from "../../router";
import type { WorkOrderMetadata_instance$key } from "./__generated__/WorkOrderMetadata_instance.graphql";

const fragment = graphql`
  fragment WorkOrderMetadata_instance on WorkOrderInstance {
    id
    completionTimestamp
    displayTimestamp
    deadlineTimestamp
    assignedPerson {
      id
      firstName
      lastName
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
    }
  }
`;

/**
 * In milliseconds.
 */
const ONE_MINUTE = 60_000;

/** The line below the header: for whom the work order is, since when it exists, and its deadline. */
export const WorkOrderMetadata = ({ instance }: { readonly instance: WorkOrderMetadata_instance$key }) => {
  const workOrder = useFragment(fragment, instance);
  const { id, completionTimestamp, displayTimestamp, deadlineTimestamp, assignedPerson } = workOrder;
  const history = useHistory();
  const showToast = useMetadataToast();
  // Shared by the grid and the toast, so that both word a missing deadline alike.
  const noDeadline = t("No deadline");
  // Relative dates age while the screen stays open, so they are given as functions with an
  // interval and not worked out once.
  const displayed = useCurrent(() => getRelativeDate(displayTimestamp), ONE_MINUTE);
  const due = useCurrent(() => getRelativeDate(deadlineTimestamp, noDeadline), ONE_MINUTE);
  // A completion time leaves the banner without a press handler, so a closed work order can't be
  // sent to the edit screen from here.
  return (
    <>
      <AssignedUserBanner
        assignedPerson={assignedPerson}
        onPress={completionTimestamp ? undefined : () => history.push(withId(EDIT_WORK_ORDER, id))}
      />
      <MetadataGrid>
        <MetadataItem
          icon="clock-outline"
          headline={t("Displayed at")}
          value={displayed}
          onPress={showToast("STARTED_AT_TOAST", getToastMessage(t("Displayed"), displayTimestamp))}
        />
        <MetadataItem
          icon="timer-outline"
          headline={t("Due by")}
          value={due}
          onPress={showToast("DUE_TOAST", getToastMessage(t("Due"), deadlineTimestamp, noDeadline))}
        />
      </MetadataGrid>
    </>
  );
};
