import { useEffect } from "react";
import { useSelector } from "react-redux";
import { confirm } from "../../components/confirm";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { restart } from "../../platform/restart";
import { hasFailed, selectPrinterQueue, STATUS } from "../../printing/state/printerQueue";
import { createUnsaved } from "../../router";

const selectHasWaiting = (state: State): boolean =>
  Object.values(selectPrinterQueue(state)).some(
    (entry) => entry.status !== STATUS.JOB_FINISHED || entry.waiting > 0 || hasFailed(entry),
  );

const labels = createUnsaved();

const mayDiscardLabels = (isOver: AbortSignal): Promise<boolean> =>
  confirm(
    {
      title: t("Discard the labels in the print queue?"),
      text: t("They are not printed yet."),
      confirmText: t("Discard"),
    },
    isOver,
  );

/** Has labels that wait for their printer or for somebody's decision count as unsaved, since a restart forgets them. */
export const WaitingLabels = () => {
  const hasWaiting = useSelector(selectHasWaiting);
  useEffect(() => (hasWaiting ? labels.hold(mayDiscardLabels) : undefined), [hasWaiting]);
  useEffect(() => (hasWaiting ? restart.askBefore() : undefined), [hasWaiting]);
  return null;
};
