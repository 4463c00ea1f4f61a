import { useSelector } from "react-redux";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectPrintJobs } from "../../../printing/state/printJobs";
import { StackIcon } from "./StackIcon";
import { useOpenPrintQueue } from "./useOpenPrintQueue";

const selectLabelsStarted = (state: State): number => Object.keys(selectPrintJobs(state)).length;

/** The way to the print queue. A long press shows how long labels took, too. */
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
