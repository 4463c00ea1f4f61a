import { expect, it } from "vitest";
import { FlowMetrics, logLists, recentEntries } from ".";
import { driveClock } from "../../testing/clock";

const time = driveClock();

const { begin, end, mark, fail } = FlowMetrics;
const recorded = (tag: string) =>
  recentEntries().flatMap(({ signature, fields }) => (signature === tag ? [fields] : []));
const isItem = (wanted: string) => (data: object) => "id" in data && data.id === wanted;

it("records how long it took until the end that a flow waits for", async () => {
  begin("check", isItem("a"), logLists, { data: { kind: "CHECKMARK" } });
  begin("check", isItem("b"), logLists);
  await time.advance(30);
  end("check", { id: "c" });
  expect(recorded("check")).toEqual([]);
  end("check", { id: "a" }, { beforeEventPush: (record) => ({ ...record, "%dtl": 1 }) });
  end("check", { id: "a" });
  expect(recorded("check")).toEqual([{ kind: "CHECKMARK", "%dt": 30, "%dtl": 1 }]);
});

it("ends a flow that is replaced, fails or takes too long", async () => {
  begin("setup", () => true, logLists, { data: { first: true }, timeout: 50 });
  begin("setup", () => true, logLists, { cancelStrategy: "TAKE_LATEST", timeout: 50 });
  mark("setup", "halfway");
  await time.advance(50);
  begin("setup", () => true, logLists);
  fail("setup", { step: 2 }, new Error("no printer"));
  end("setup");
  expect(recorded("setup")).toEqual([
    { mark: "halfway", "%dt": 0 },
    { timedOut: true, "%dt": 50 },
    expect.objectContaining({ step: 2, errorMessage: "no printer" }),
  ]);
});
