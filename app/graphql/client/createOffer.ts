import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getContextInfo, subscribe } from "../../core/context";
import { t } from "../../core/translator";

/** What went wrong, and beside it "Try again" where that may help. */
export interface Offer {
  /** Shows it, unless it has ended before. */
  readonly show: () => void;
  readonly hide: () => void;
  readonly isForPresentPerson: () => boolean;
}

/**
 * Tells the person who was saving, and offers another try with `again`, until somebody closes the message or another one
 * takes its place. While they are signed out nobody sees it; they find it when they are back.
 */
export const createOffer = (message: string, personId: string | null, again?: () => void): Offer => {
  let isShown = false;
  let hasEnded = false;
  let stopFollowing: (() => void) | undefined;

  const isForPresentPerson = () => getContextInfo().personId === personId;
  const takeAway = () => {
    if (!isShown) return;
    isShown = false;
    SnackbarManager.hide();
  };
  const hide = () => {
    stopFollowing?.();
    stopFollowing = undefined;
    takeAway();
  };
  const end = () => {
    // It was only taken away.
    if (!isShown) return;
    isShown = false;
    hasEnded = true;
    hide();
  };
  const followPerson = () => {
    if (!isForPresentPerson()) return takeAway();
    if (isShown) return;
    SnackbarManager.show(message, {
      duration: SnackbarManager.USER_DISMISS,
      action: again && {
        text: t("Try again"),
        onPress() {
          SnackbarManager.hide();
          again();
        },
      },
      onFinished: end,
    });
    isShown = true;
  };
  return {
    show: () => {
      if (hasEnded) return;
      stopFollowing ??= subscribe(followPerson);
      followPerson();
    },
    hide,
    isForPresentPerson,
  };
};
