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
 * Labels that may wait at the printers: enough that those never pause. More would leave hundreds to whoever prints
 * next, when the loop is faster than the printers.
 */
const MOST_WAITING = 10;

/**
 * Milliseconds between a failure and the next try. The failure opens a window above the button that ends the loop, so
 * people need time to close it and press that.
 */
const TIME_TO_STOP = 2000;

const countWaiting = (state: State): number =>
  Object.values(selectPrintJobs(state)).filter(({ status }) => status === STATUS.JOB_QUEUED).length;

/**
 * Presses the flow's print button again and again. Each press also keeps the person signed in, so the loop ends as soon
 * as nobody can look: in the background, and with its screen.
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
      // Stops without waiting for a redraw, since the device may halt before that.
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
