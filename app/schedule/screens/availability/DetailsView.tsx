/*
 * Finds one week by the id in the path among a person's availability, and lets it be edited or
 * deleted. The person is the one that proxy mode names, or else the one signed in. Editing saves
 * nothing here: it hands the week on as state to the screen for the start date. Deleting asks
 * first, then waits for the server, and only then leaves for the overview.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { confirm } from "../../../components/confirm";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import type { AvailabilityGroupItem } from "../../availability/records";
import { getPendingOrApprovedAvailabilityStartTimestamps } from "../../availability/requests";
import { SCHEDULING_ROUTES } from "../../paths";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import type { DetailsView_deleteScheduleAvailabilityGroup_Mutation } from "./__generated__/DetailsView_deleteScheduleAvailabilityGroup_Mutation.graphql";
import { AvailabilityDetails } from "./AvailabilityDetails";
import { useOpenOverview } from "./useOpenOverview";
import { usePersonAvailability } from "./usePersonAvailability";

const deleteMutation = graphql`
  mutation DetailsView_deleteScheduleAvailabilityGroup_Mutation(
    $input: DeleteScheduleAvailabilityGroupInput!
  ) {
    deleteScheduleAvailabilityGroup(input: $input) {
      deletedId
    }
  }
`;

/** One week of somebody's availability. */
const DetailsView = () => {
  const { id } = useParams();
  const { pushDown } = useAnimatedRouter();
  const openOverview = useOpenOverview();
  const ownPersonId = useSelector(selectAuthedPersonId);
  const proxyModeForPersonId = useProxyPersonId();
  const { query, availability } = usePersonAvailability(proxyModeForPersonId ?? ownPersonId);
  // Until the answer comes there are no groups, so no item is found and no menu appears that could
  // carry these defaults into an edit.
  const { groups = [], allowPreferred = false, dayStartHour = 0 } = availability ?? {};

  const edit = (group: AvailabilityGroupItem) => {
    const { id: availabilityId, seenTimes, startTimestamp, weekAvailability } = group;
    const state: AvailabilityFlowState = {
      allowPreferred,
      availabilityId,
      dayStartHour,
      isEditFlow: true,
      pendingOrApprovedAvailabilityStartTimestamps: getPendingOrApprovedAvailabilityStartTimestamps(
        groups,
        startTimestamp,
      ),
      proxyModeForPersonId,
      seenTimes,
      startTimestamp,
      weekAvailability,
    };
    // The entry in the history belongs to the person signed in, even when the week is somebody
    // else's. So the next person on the same device has no way back to this state.
    pushDown(SCHEDULING_ROUTES.AVAILABILITY_START_DATE, { state });
  };
  const { save } = useSave(
    async (commit, { id: groupId, seenTimes }: AvailabilityGroupItem) => {
      // If `commit` rejects, the two steps after it are skipped: nobody reads that the week is
      // deleted, and the page stays open.
      await commit<DetailsView_deleteScheduleAvailabilityGroup_Mutation>({
        mutation: deleteMutation,
        variables: { id: groupId },
        seen: { seenTimes },
        online: true,
      });
      SnackbarManager.show(t("Availability deleted."));
      openOverview();
    },
    {
      isTap: true,
      event: "AVAILABILITY_NOT_DELETED",
      text: explainFailure(t("Unable to delete availability.")),
    },
  );
  const remove = async (group: AvailabilityGroupItem) => {
    const isMeant = await confirm({
      title: t("Delete availability?"),
      text: t("It no longer counts when the schedule is made."),
      confirmText: t("Delete"),
    });
    // `save` takes the whole group, since it sends the `seenTimes` of the week that was on screen
    // along with the id.
    if (isMeant) await save(group);
  };
  return (
    <AvailabilityDetails
      title={t("Availability details")}
      query={query}
      item={groups.find((group) => group.id === id)}
      onEdit={edit}
      onDelete={(group) => void remove(group)}
      allowPreferred={allowPreferred}
      dayStartHour={dayStartHour}
    />
  );
};

export default DetailsView;
