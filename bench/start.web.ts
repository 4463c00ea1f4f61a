import { calendar } from "./calendar.web";
import { comparisons } from "./comparisons";
import { labelCommand } from "./labelCommand.web";
import { labels } from "./labels.web";
import { longList } from "./longList.web";
import { measure, type Measured } from "./measure";
import { sensorGraph } from "./sensorGraph.web";

declare global {
  /** Given to the page by the script that opens it. */
  function report(measured: Measured): Promise<void>;
}

const wanted = new URLSearchParams(location.search).get("wanted") ?? "";
Object.assign(globalThis, {
  benchmarks: () =>
    measure(
      [...comparisons, ...longList, ...calendar, ...sensorGraph, ...labelCommand, ...labels],
      "Chromium",
      wanted,
      report,
    ),
});
