/*
 * Plays every sequence of five events on a virtual printer and compares what LabelsInPrinter
 * concludes with what has really come out. Each story gets its own printer and its own
 * LabelsInPrinter from startWork, whose events share the lists of sent and unsure names and the
 * time of the last restart. After the story, findFaults asks twice more, with paper for all in
 * between, and gives the contradictions.
 */
import { expect, it } from "vitest";
import { VirtualPrinter } from "../../../server/printers/virtualPrinter";
import { parseHeldLabels } from "../../peripherals/zebra/hostStatus";
import { hex } from "../../platform/hex";
import { stopClock } from "../../testing/clock";
import { testModel } from "../../testing/printer.node";
import { LabelsInPrinter } from "./LabelsInPrinter";

/** A device and its printer, which has no paper yet. Another device prints there as well. */
const startWork = (time: ReturnType<typeof stopClock>) => {
  const printer = new VirtualPrinter(testModel);
  printer.set({ labelsLeft: 0 });
  let answer = "";
  const line = printer.converse({ answer: (text) => (answer = text), end: () => undefined });
  const print = (name: string) => line.receive(Buffer.from(`^XA^FO10,10^FD${name}^FS^XZ`));
  const labels = new LabelsInPrinter();
  const sent: string[] = [];
  const unsure: string[] = [];
  const faults: string[] = [];
  let start = 0;
  let isAway = false;
  const events = {
    "it prints"() {
      // Without a network nothing is sent or noted, so the numbers in the names have no gaps.
      if (isAway) return;
      const name = `label ${sent.length}`;
      print(name);
      sent.push(name);
      labels.add([{ jobId: "", name, copies: 1, time: time.now() }]);
    },
    "it asks"() {
      if (isAway) return;
      line.receive(Buffer.from("~HS"));
      const held = parseHeldLabels(hex(Buffer.from(answer, "latin1")));
      // Until a restart the start is 0, which is not undefined, so hear doesn't fall back on the
      // last missed question.
      unsure.push(...labels.hear(held, time.now(), start).map(({ name }) => name));
      const out = printer.labels.flatMap(({ texts }) => texts);
      for (const name of labels.printed) if (!out.includes(name)) faults.push(`${name} has not come out`);
    },
    "its network goes or comes": () => void (isAway = !isAway),
    "another prints": () => print("another's"),
    "paper for one": () => printer.set({ labelsLeft: 1 }),
    "paper for all": () => printer.set({ labelsLeft: Infinity }),
    "a restart"() {
      printer.set({ isSilent: true });
      // The clock has to move, since hear counts a label as lost only if its time is less than the
      // start. One sent at 1000 is lost with a start of 6000, but wouldn't be with a start of
      // 1000.
      time.set(time.now() + 5000);
      printer.set({ isSilent: false });
      start = time.now();
    },
  };
  const findFaults = () => {
    // Has to come first: a story that ends without a network would otherwise ask nothing more, and
    // its last labels would count as unheard of.
    isAway = false;
    events["it asks"]();
    events["paper for all"]();
    events["it asks"]();
    const told = [...labels.printed, ...unsure];
    for (const name of sent) if (!told.includes(name)) faults.push(`Nobody hears of ${name}`);
    if (start === 0) for (const name of unsure) faults.push(`${name} has certainly come out`);
    return faults;
  };
  return { events, findFaults };
};

it("only labels that have come out are called printed, and the others after a restart, in any order of events", () => {
  const time = stopClock();
  const names = Object.keys(startWork(time).events) as (keyof ReturnType<typeof startWork>["events"])[];
  let stories: readonly (typeof names)[] = [[]];
  // Each round makes every story one event longer: 1, 7, 49, and after five rounds 16807 stories.
  for (let length = 0; length < 5; length += 1)
    stories = stories.flatMap((story) => names.map((name) => [...story, name]));
  const faults = stories.flatMap((story) => {
    const { events, findFaults } = startWork(time);
    for (const name of story) events[name]();
    return findFaults().map((fault) => `${story.join()}: ${fault}`);
  });
  expect(faults.slice(0, 9)).toEqual([]);
});
