import { Component, type ReactNode } from "react";
import { QUILLONS_SUPPORT_NUMBER } from "../core/application/support";
import { onError } from "../core/logging";
import { getState } from "../core/store/bridge";
import type { State } from "../core/store/state";
import { forgetFailedScreens } from "../router";
import { selectFeatureToggleEnabled } from "../state/featureToggles";
import { ConfirmSent } from "./ConfirmSent";
import { CrashPage } from "./CrashPage";

interface Props {
  /** The guarded area, for the log. */
  readonly componentName: string;
  readonly children: ReactNode;
  /** Brings the area's own state back to where it can be drawn again. */
  readonly onReset?: () => void;
  /** When the area was last brought back from elsewhere. A new value draws it again. */
  readonly lastRetryTimestamp?: number;
  /** What the log should know of the place. With it, the customer's own support line is offered where it has one. */
  readonly mapStateToErrors?: (state: State) => Readonly<Record<string, unknown>>;
  /** For areas that only show what the server has: their reports go without the location's database. */
  readonly disableDataDumps?: boolean;
  readonly onError?: (error: Error) => void;
}

interface BoundaryState {
  readonly error: Error | null;
  readonly isSent: boolean;
  readonly isQuillonsSupportEnabled: boolean;
  readonly seenRetry?: number;
}

const WHOLE = { error: null, isSent: false, isQuillonsSupportEnabled: false };

/** An area that cannot be drawn gives way to words, another try and help; what is around it goes on. */
export class ErrorBoundary extends Component<Props, BoundaryState> {
  override state: BoundaryState = { ...WHOLE, seenRetry: this.props.lastRetryTimestamp };

  static getDerivedStateFromError(thrown: unknown) {
    // Anything can be thrown, and nothing would be taken for "all is well".
    return { error: thrown instanceof Error ? thrown : new Error(String(thrown)) };
  }

  static getDerivedStateFromProps({ lastRetryTimestamp }: Props, { seenRetry }: BoundaryState) {
    return lastRetryTimestamp === seenRetry ? null : { ...WHOLE, seenRetry: lastRetryTimestamp };
  }

  override componentDidCatch(error: Error): void {
    const { componentName: area, mapStateToErrors } = this.props;
    this.props.onError?.(error);
    forgetFailedScreens();
    if (!mapStateToErrors) return onError("RENDER_FAILED", error, { area });
    void this.readStore(mapStateToErrors).then((errorData) =>
      onError("RENDER_FAILED", error, { area, ...errorData }),
    );
  }

  /** The store may be what failed, and nothing here may fail again. */
  private async readStore(mapStateToErrors: NonNullable<Props["mapStateToErrors"]>) {
    try {
      const isQuillonsSupportEnabled = await getState(selectFeatureToggleEnabled(QUILLONS_SUPPORT_NUMBER));
      this.setState({ isQuillonsSupportEnabled });
      return await getState(mapStateToErrors);
    } catch (error) {
      onError("ERROR_DATA_FAILED", error);
      return {};
    }
  }

  private readonly drawAgain = (): void => this.setState(WHOLE);

  private readonly retry = (): void => {
    this.props.onReset?.();
    this.drawAgain();
  };

  override render(): ReactNode {
    const { error, isSent, isQuillonsSupportEnabled } = this.state;
    const { children, componentName, disableDataDumps = false, onReset } = this.props;
    if (!error) return children;
    if (isSent) return <ConfirmSent onContinue={onReset && this.retry} />;
    return (
      <CrashPage
        error={error}
        componentName={componentName}
        disableDataDumps={disableDataDumps}
        isQuillonsSupportEnabled={isQuillonsSupportEnabled}
        onRetry={this.retry}
        onLeft={this.drawAgain}
        onSent={() => this.setState({ isSent: true })}
      />
    );
  }
}
