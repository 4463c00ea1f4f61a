import { useEffect, useRef, useState } from "react";
import { useStore } from "react-redux";
import { useStable } from "../../../components/useStable";
import { pause } from "../../../core/async/pause";
import type { State } from "../../../core/store/state";
import { appState } from "../../../platform/appState";
import { clock } from "../../../platform/clock";
import { STATUS } from "../../../printing/state/printerQueue";
import { selectPrintJobs } from "../../../printing/state/printJobs";
import { useAtPrintTime } from "../AtPrintTimeProvider";

/**
 * Enough that the printers never pause. With more, a loop that is faster than they are would leave hundreds of labels to
 * whoever prints next.
 */
const MOST_WAITING = 10;

/** Milliseconds. What keeps a label from being printed is told in a window, and the button that ends the loop is behind it. */
const TIME_TO_STOP = 2000;

const countWaiting = (state: State): number =>
  Object.values(selectPrintJobs(state)).filter(({ status }) => status === STATUS.JOB_QUEUED).length;

/**
 * Presses the flow's print button again and again. Each press keeps the person signed in, so the loop ends where nobody
 * looks: in the background, and with its screen.
 */
export const usePrintLoop = (interval: number, onPrinted: () => void) => {
  const store = useStore<State>();
  const { handlePrint } = useAtPrintTime();
  const [isRunning, setIsRunning] = useState(false);
  const isBusy = useRef(false);
  const print = useStable(async () => {
    if (isBusy.current || countWaiting(store.getState()) >= MOST_WAITING) return;
    isBusy.current = true;
    try {
      if (!(await handlePrint(onPrinted))) await pause(TIME_TO_STOP);
    } finally {
      isBusy.current = false;
    }
  });
  useEffect(() => {
    if (!isRunning) return undefined;
    const timer = clock.setInterval(() => void print(), interval);
    const stop = () => clock.clearInterval(timer);
    const unsubscribe = appState.subscribe((state) => {
      if (state !== "background") return;
      // At once: a device may halt before anything is drawn again.
      stop();
      setIsRunning(false);
    });
    return () => {
      stop();
      unsubscribe();
    };
  }, [isRunning, interval, print]);
  return { isRunning, toggle: () => setIsRunning(!isRunning) };
};
