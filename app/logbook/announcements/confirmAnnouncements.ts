import { graphql } from "relay-runtime";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { attempt } from "../../core/async/attempt";
import { t } from "../../core/translator";
import { commitInBackground } from "../../graphql/client/mutations";
import { SyncSubscriptionRegistry } from "../../graphql/client/SyncSubscriptionRegistry";
import type { AnnouncementsModal_createAnnouncementConfirmationMutation as Mutation } from "./__generated__/AnnouncementsModal_createAnnouncementConfirmationMutation.graphql";

const mutation = graphql`
  mutation AnnouncementsModal_createAnnouncementConfirmationMutation(
    $input: CreateAnnouncementConfirmationInput!
  ) {
    createAnnouncementConfirmation(input: $input) {
      announcementConfirmation {
        id
        failedAttempts
        completionTimestamp
        person {
          id
        }
        announcement {
          id
        }
      }
    }
  }
`;

interface Confirmation {
  readonly announcementId: string;
  /** Unix seconds. */
  readonly completionTimestamp: number;
  readonly failedAttempts: number;
}

/**
 * Stores what somebody has read and answered, and tells the person if that fails. No hook could, since the pop-up has
 * closed by then. `personId` is a global id.
 */
export const confirmAnnouncements = async (
  personId: string,
  confirmations: readonly Confirmation[],
): Promise<void> => {
  const write = (confirmation: Confirmation) =>
    commitInBackground<Mutation>({
      mutation,
      variables: { personId, ...confirmation },
      personId,
    });
  // Each person has one row for an announcement, so after a failure all can be written again.
  const isSaved = await attempt("ANNOUNCEMENTS_NOT_CONFIRMED", () => Promise.all(confirmations.map(write)));
  // The banner's count changes at once.
  SyncSubscriptionRegistry.showSaved();
  if (isSaved) return;
  SnackbarManager.show(t("It could not be saved that the announcements were read."), {
    duration: SnackbarManager.USER_DISMISS,
    action: { text: t("Try again"), onPress: () => void confirmAnnouncements(personId, confirmations) },
  });
};
