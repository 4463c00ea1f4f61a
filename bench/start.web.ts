import { calendar } from "./calendar.web";
import { comparisons } from "./comparisons";
import { labelCommand } from "./labelCommand.web";
import { labels } from "./labels.web";
import { longList } from "./longList.web";
import { type Failed, measure, type Measured } from "./measure";
import { sensorGraph } from "./sensorGraph.web";

declare global {
  /** Prints a result. `scripts/bench.mjs` gives this function to the page. */
  function report(row: Measured | Failed): Promise<void>;
}

/** What a failed comparison has drawn stands in the way of the next. */
const tell = (row: Measured | Failed) => {
  if ("failure" in row) document.body.replaceChildren();
  return report(row);
};

const wanted = new URLSearchParams(location.search).get("wanted") ?? "";
Object.assign(globalThis, {
  benchmarks: () =>
    measure(
      [...comparisons, ...longList, ...calendar, ...sensorGraph, ...labelCommand, ...labels],
      "Chromium",
      wanted,
      tell,
    ),
});
