/*
 * Catches errors that components below it throw while rendering, logs them and shows a message
 * with a reset button in place of the children. The error in the state decides which of the two is
 * rendered.
 */
import { Component, type ReactNode } from "react";
import { Button, EmptyState } from "../../components";
import { logGeneral, serialiseError } from "../../core/logging";
import { t } from "../../core/translator";

interface Props {
  readonly children: ReactNode;
}

/**
 * Skips blank lines, so "\n  Boom\nmore" gives "Boom", and an empty message gives an empty string.
 */
const firstLineOf = (message: string): string =>
  message
    .split("\n")
    .map((line) => line.trim())
    .find(Boolean) ?? "";

/** Offers no crash report, only a reset: nobody enters data in the library, so nothing is lost. */
export class ErrorBoundary extends Component<Props, { readonly error: Error | null }> {
  override state = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  override componentDidCatch(error: Error): void {
    logGeneral("ErrorBoundary", {
      "%error": serialiseError(error),
      errorText: firstLineOf(error.message),
      errorMessage: error.message,
      errorStack: JSON.stringify(error.stack),
      componentName: "Info Library",
    });
  }

  /**
   * An arrow function keeps `this` when it is handed on as a prop. Clearing the error renders the
   * children again, and if they still throw, the message returns.
   */
  private readonly reset = (): void => this.setState({ error: null });

  override render(): ReactNode {
    return this.state.error ? <ErrorScreen resetErrorBoundary={this.reset} /> : this.props.children;
  }
}

const ErrorScreen = ({ resetErrorBoundary }: { readonly resetErrorBoundary: () => void }) => (
  <EmptyState
    icon="alert-circle-outline"
    header={t("Something went wrong.")}
    caption={t("We're working to resolve the problem.")}
  >
    <Button asLink onPress={resetErrorBoundary}>
      {t("Reset")}
    </Button>
  </EmptyState>
);
