import SnackbarManager, {
  type ShownSnackbar,
  shownSnackbar,
} from "../../components/snackbar/SnackbarManager";
import { mayDiscard } from "../../components/useUnsaved";
import { getContextInfo, subscribe } from "../../core/context";
import { t } from "../../core/translator";
import { createUnsaved } from "../../router";

/** What went wrong, and beside it "Try again" where that may help. */
export interface Offer {
  /** Shows it, unless it has ended before. */
  readonly show: () => void;
  readonly hide: () => void;
  readonly isForPresentPerson: () => boolean;
}

interface Options {
  readonly message: string;
  /** Who was saving. While they are signed out nobody sees it; they find it when they are back. */
  readonly personId: string | null;
  readonly again?: (() => void) | undefined;
  /** Goes after a while, since there is nothing to do about it. */
  readonly isPassing?: boolean;
  /** Comes back when another message has taken its place and is gone. */
  readonly isWaiting?: boolean;
}

/**
 * Tells the person who was saving, and offers another try with `again`, until somebody closes the message or another one
 * takes its place.
 */
export const createOffer = ({ message, personId, again, isPassing, isWaiting }: Options): Offer => {
  /** What can still be tried again counts as unsaved, since a restart forgets it. */
  const unsaved = createUnsaved();
  let own: ShownSnackbar | null = null;
  let isAway = true;
  let hasEnded = false;
  let following: readonly (() => void)[] = [];

  const isForPresentPerson = () => getContextInfo().personId === personId;
  const takeAway = () => {
    isAway = true;
    if (own && shownSnackbar.get() === own) SnackbarManager.hide();
  };
  const mayForget = (isOver: AbortSignal) => mayDiscard(isOver, { text: message, cancelText: t("Cancel") });
  const hide = () => {
    following.forEach((stop) => stop());
    following = [];
    takeAway();
  };
  const end = () => {
    hasEnded = true;
    hide();
  };
  const draw = () => {
    SnackbarManager.show(message, {
      duration: isPassing ? SnackbarManager.LONG : SnackbarManager.USER_DISMISS,
      action: again && {
        text: t("Try again"),
        onPress() {
          end();
          again();
        },
      },
      onSeen: end,
    });
    own = shownSnackbar.get();
    isAway = false;
  };
  const followPerson = () => {
    if (isForPresentPerson()) {
      if (isAway) draw();
    } else if (again) takeAway();
    // Hours later, on another screen, nobody would know what it was about.
    else if (!isAway) end();
  };
  const followMessages = () => {
    const shown = shownSnackbar.get();
    if (isAway || shown === own) return;
    if (!isWaiting) end();
    else if (!shown) draw();
  };
  return {
    show: () => {
      if (hasEnded) return;
      if (following.length === 0)
        following = [
          subscribe(followPerson),
          shownSnackbar.subscribe(followMessages),
          ...(again ? [unsaved.hold(mayForget, true)] : []),
        ];
      followPerson();
    },
    hide,
    isForPresentPerson,
  };
};
