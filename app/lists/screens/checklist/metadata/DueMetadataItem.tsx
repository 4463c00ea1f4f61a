import { t } from "../../../../core/translator";
import { TimeMetadataItem } from "./TimeMetadataItem";

/** Draws nothing for a list without a deadline. */
export const DueMetadataItem = ({ deadlineTimestamp }: { readonly deadlineTimestamp?: number | null }) => (
  <TimeMetadataItem
    icon="timer-outline"
    headline={t("Due by")}
    timestamp={deadlineTimestamp || null}
    toastId="DUE_TOAST"
    toastLabel={t("Due")}
  />
);
