import { useSelector } from "react-redux";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectPrintJobs } from "../../../printing/state/printJobs";
import { StackIcon } from "./StackIcon";
import { useOpenPrintQueue } from "./useOpenPrintQueue";

const selectLabelsStarted = (state: State): number => Object.keys(selectPrintJobs(state)).length;

/** Opens the print queue. After a long press it also shows how long labels took. */
export const PrintQueueIcon = () => {
  const openPrintQueue = useOpenPrintQueue();
  return (
    <StackIcon
      accessibilityLabel={t("Print queue")}
      count={useSelector(selectLabelsStarted)}
      onPress={() => openPrintQueue()}
      onLongPress={() => openPrintQueue(true)}
    />
  );
};
