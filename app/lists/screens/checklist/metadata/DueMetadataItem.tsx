import { t } from "../../../../core/translator";
import { getRelativeDate, getToastMessage } from "../../../components/listTimes";
import { MetadataItem } from "./MetadataItem";
import { useMetadataToast } from "./useMetadataToast";

/** Nothing for a list without a deadline. */
export const DueMetadataItem = ({ deadlineTimestamp }: { readonly deadlineTimestamp?: number | null }) => {
  const showToast = useMetadataToast();
  if (!deadlineTimestamp) return null;
  return (
    <MetadataItem
      icon="timer-outline"
      headline={t("Due by")}
      value={getRelativeDate(deadlineTimestamp, t("No deadline"))}
      onPress={showToast("DUE_TOAST", getToastMessage(t("Due"), deadlineTimestamp, t("No deadline")))}
    />
  );
};
