/*
 * Shows how many print jobs are not done yet, on a button that opens the print queue.
 */
import { useSelector } from "react-redux";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { isDone } from "../../../printing/state/printerQueue";
import { selectPrintJobs } from "../../../printing/state/printJobs";
import { StackIcon } from "./StackIcon";
import { useOpenPrintQueue } from "./useOpenPrintQueue";

/**
 * Gives a number and not the filtered list. A new list for each call would count as a change and
 * draw the icon again after every action.
 */
const selectPending = (state: State): number =>
  Object.values(selectPrintJobs(state)).filter((job) => !isDone(job)).length;

/** Opens the print queue. After a long press it also shows how long labels took. */
export const PrintQueueIcon = () => {
  const openPrintQueue = useOpenPrintQueue();
  return (
    <StackIcon
      accessibilityLabel={t("Print queue")}
      count={useSelector(selectPending)}
      onPress={() => openPrintQueue()}
      onLongPress={() => openPrintQueue(true)}
    />
  );
};
