import { Component, type ReactNode } from "react";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { forgetFailedScreens, type Unsaved } from "../../router";
import { tellNotOpened } from "../openOrTell";
import SnackbarManager from "../snackbar/SnackbarManager";

interface Props {
  /** Closes the pop-up. */
  readonly cancel: () => void;
  readonly unsaved: Unsaved;
  readonly children: ReactNode;
}

interface State {
  readonly isBroken: boolean;
  readonly hadEntries?: boolean;
}

/** Closes a pop-up that can't be drawn, such as one whose code doesn't come, so that the screens below it stay. */
export class Fragile extends Component<Props, State> {
  override state: State = { isBroken: false };

  static getDerivedStateFromError = (): State => ({ isBroken: true });

  /** Looks now, since the entries are gone with their fields when the error is told. */
  static getDerivedStateFromProps = ({ unsaved }: Props, { isBroken, hadEntries }: State) =>
    isBroken && hadEntries === undefined ? { hadEntries: unsaved.isThere() } : null;

  override componentDidCatch(error: unknown): void {
    forgetFailedScreens();
    if (this.state.hadEntries) {
      onError("RENDER_FAILED", error, { area: "Pop-up" });
      SnackbarManager.show(t("Something went wrong. What you had entered there is lost."), {
        duration: SnackbarManager.LONG,
      });
    } else tellNotOpened(error);
    this.props.cancel();
  }

  override render(): ReactNode {
    return this.state.isBroken ? null : this.props.children;
  }
}
