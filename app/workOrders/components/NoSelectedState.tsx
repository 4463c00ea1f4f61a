import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** Shown beside the column while no work order is open. */
export const NoSelectedState = () => (
  <EmptyState
    header={t("Select a work order.")}
    caption={t("Tracking progress and completing work orders keeps everything running smoothly.")}
  />
);
