import { graphql, type SelectorStoreUpdater } from "relay-runtime";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { attempt } from "../../core/async/attempt";
import { t } from "../../core/translator";
import { getCurrentModeInput } from "../../graphql/client/currentMode";
import { commitInBackground } from "../../graphql/client/mutations";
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

/** The banner stops counting it at once, not when its query runs again. */
const confirmAnnouncementUpdater =
  (personId: string): SelectorStoreUpdater<Mutation["response"]> =>
  (store, response) => {
    const confirmation = response?.createAnnouncementConfirmation?.announcementConfirmation;
    if (!confirmation?.completionTimestamp) return;
    const list = { filter: { personId }, mode: getCurrentModeInput() };
    const open = store.getRoot().getLinkedRecords("announcements", list);
    const left = open?.filter((record) => record?.getDataID() !== confirmation.announcement?.id);
    if (left) store.getRoot().setLinkedRecords(left, "announcements", list);
  };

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
      updater: confirmAnnouncementUpdater(personId),
    });
  // Each is one row for its person and announcement, so that another try can write them all again.
  const isSaved = await attempt("ANNOUNCEMENTS_NOT_CONFIRMED", () => Promise.all(confirmations.map(write)));
  if (isSaved) return;
  SnackbarManager.show(t("It could not be saved that the announcements were read."), {
    duration: SnackbarManager.USER_DISMISS,
    action: { text: t("Try again"), onPress: () => void confirmAnnouncements(personId, confirmations) },
  });
};
