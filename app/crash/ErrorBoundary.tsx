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
  /** Name of the guarded area in the log. */
  readonly componentName: string;
  readonly children: ReactNode;
  /** Resets the area's own state, so that it does not crash again for the same reason. */
  readonly onReset?: () => void;
  /** A new value draws the crashed area again. It is the time of a retry that was asked for elsewhere. */
  readonly lastRetryTimestamp?: number;
  /**
   * Adds parts of the state to the log. If set, the page also offers the customer's own support line, where there is
   * one.
   */
  readonly mapStateToErrors?: (state: State) => Readonly<Record<string, unknown>>;
  /** For areas that only show data from the server: a dump of the location's database would not help. */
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

/** Shows an error page with a retry and help in place of an area that crashed. The rest of the app goes on. */
export class ErrorBoundary extends Component<Props, BoundaryState> {
  override state: BoundaryState = { ...WHOLE, seenRetry: this.props.lastRetryTimestamp };

  static getDerivedStateFromError(thrown: unknown) {
    // Anything can be thrown, even null, which would mean "no error" here.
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

  /** Catches all errors: the crash may have come from the store itself. */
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
