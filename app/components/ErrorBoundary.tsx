import { Component, type ReactNode } from "react";
import { onError } from "../core/logging";
import { t } from "../core/translator";
import { ErrorState } from "./EmptyState";

interface Props {
  /** The guarded area, for the log. */
  readonly componentName: string;
  readonly children: ReactNode;
  /** Brings the area's own state back to where it can be drawn again. */
  readonly onReset?: () => void;
  readonly onError?: (error: Error) => void;
}

/** An area that cannot be drawn gives way to words and another try; what is around it goes on. */
export class ErrorBoundary extends Component<Props, { readonly error: Error | null }> {
  override state = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  override componentDidCatch(error: Error): void {
    onError("RENDER_FAILED", error, { area: this.props.componentName });
    this.props.onError?.(error);
  }

  readonly retry = (): void => {
    this.props.onReset?.();
    this.setState({ error: null });
  };

  override render(): ReactNode {
    if (!this.state.error) return this.props.children;
    return (
      <ErrorState
        caption={t("This part of Kevra could not be shown. What you entered is saved.")}
        onRetry={this.retry}
      />
    );
  }
}
