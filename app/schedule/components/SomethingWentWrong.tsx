/*
 * Wraps ErrorState with default texts for a schedule that failed to load. The caller's header and
 * caption are spread after the defaults and so replace them.
 */
import type { ComponentProps } from "react";
import { ErrorState } from "../../components";
import { t } from "../../core/translator";

interface Props extends Pick<
  ComponentProps<typeof ErrorState>,
  "header" | "caption" | "icon" | "refreshControl"
> {
  /**
   * With false, null goes to ErrorState even if an icon was passed too.
   */
  readonly showIcon?: boolean;
  readonly retry?: () => void;
}

/** Shown where the schedule has nothing to show, or could not be read. */
export const SomethingWentWrong = ({ showIcon = true, icon, retry, ...texts }: Props) => (
  <ErrorState
    header={t("Something went wrong.")}
    caption={t("Unable to load the schedule.")}
    {...texts}
    icon={showIcon ? icon : null}
    onRetry={retry}
    retryText={t("Try again")}
    retryLabel={t("Retry button")}
  />
);
