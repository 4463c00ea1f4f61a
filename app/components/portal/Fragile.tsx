import { Component, type ReactNode } from "react";
import { forgetFailedScreens } from "../../router";
import { tellNotOpened } from "../openOrTell";

interface Props {
  /** Closes the pop-up. */
  readonly cancel: () => void;
  readonly children: ReactNode;
}

/** Closes a pop-up that can't be drawn, such as one whose code doesn't come, so that the screens below it stay. */
export class Fragile extends Component<Props, { readonly isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown): void {
    forgetFailedScreens();
    tellNotOpened(error);
    this.props.cancel();
  }

  override render(): ReactNode {
    return this.state.isBroken ? null : this.props.children;
  }
}
