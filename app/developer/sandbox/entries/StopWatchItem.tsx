/*
 * Runs a stopwatch that a press starts or stops, with its state kept in the sample.
 */
import { useState } from "react";
import { nowInSeconds } from "../../../core/time";
import { StopWatch } from "../../../items/components/itemTypes/StopWatch";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/** Goes on from where it was stopped. The time never becomes an answer. */
const TimerItemSandbox = () => {
  // The moment to count from, in seconds; null while it stands still.
  const [start, setStart] = useState<number | null>(null);
  const [passed, setPassed] = useState(0);
  const press = () => {
    const now = nowInSeconds();
    // Starting again moves the start back by the time already passed: stopped after 30 and pressed
    // at 1100, it counts from 1070.
    setStart(start === null ? now - passed : null);
    // Here start still has the value of this render, despite the call above.
    if (start !== null) setPassed(now - start);
  };
  return (
    <SamplePage>
      <StopWatch
        timer={start}
        isCompleted={null}
        promptText="Boiling"
        isReadOnly={false}
        isSaving={false}
        onTimerPress={press}
      />
    </SamplePage>
  );
};

const stopWatchItem: SandboxEntry = { name: "StopWatch Item", components: { TimerItemSandbox } };

export default stopWatchItem;
