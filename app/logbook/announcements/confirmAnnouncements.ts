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
 * Notes what somebody has read and answered, for good. The pop-up has closed by then, so no hook of it says when that fails.
 * `personId` is a global id.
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
  // Each is one row for its person and announcement, so that another try can write them all again.
  const isSaved = await attempt("ANNOUNCEMENTS_NOT_CONFIRMED", () => Promise.all(confirmations.map(write)));
  // The banner stops counting them at once.
  SyncSubscriptionRegistry.showSaved();
  if (isSaved) return;
  SnackbarManager.show(t("It could not be saved that the announcements were read."), {
    duration: SnackbarManager.USER_DISMISS,
    action: { text: t("Try again"), onPress: () => void confirmAnnouncements(personId, confirmations) },
  });
};
