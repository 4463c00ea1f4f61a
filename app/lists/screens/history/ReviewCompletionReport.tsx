import { EmptyState } from "../../../components";
import { t } from "../../../core/translator";

/** How many lists of the chosen days were done, and how many in time. */
export const ReviewCompletionReport = () => (
  <EmptyState icon="clock-outline" header={t("Not available yet.")} />
);
