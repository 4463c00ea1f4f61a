/*
 * Checks which of several temperatures entered in one check of held food decides its process. Each
 * story gets a process of its own, is played on a tablet by setting the clock to the minute of
 * each entry, and is then submitted. The server is asked for the results only when the tablet is
 * done, so it has to work out from the times alone what was a slip and what was measured again.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { dbManager } from "../../app/database";
import { updateItemResults } from "../../app/listEngine/answers/updateItemResults";
import { submitListItems } from "../../app/listEngine/submission/submitListItems";
import { driveClock } from "../../app/testing/clock";
import { query } from "../../app/testing/location.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { connectTablets } from "../../app/testing/tablets.node";
import { productIdOf } from "../demo/content/products";
import { personIdOf } from "../demo/location";

const clock = driveClock();
const TOM = personIdOf("Tom Becker");

/**
 * Spread into an item result this adds nothing, so the update carries the id without a value.
 */
const CLEARED = {};
const NOT_APPLICABLE = { isMarkedNA: true };
type Entry = number | typeof CLEARED | typeof NOT_APPLICABLE;

interface Story {
  /**
   * Minutes count from the start of the entries and may be fractions: 12.1 is six seconds after
   * 12. What is corrected within 5 minutes is a slip. After a later clearing, the old value still
   * counts if another follows within 60 seconds, so 141 at minute 13 keeps the 118 but at minute
   * 14 it doesn't.
   */
  readonly entries: readonly (readonly [minute: number, entry: Entry])[];
  readonly status: "FAIL" | null;
  /**
   * The last temperature that still counts, as text. It is null when none is left.
   */
  readonly lastValue: string | null;
}

/** What is entered in one check of food that is held at 135 °F or more. */
const stories: Readonly<Record<string, Story>> = {
  "heated and measured again": {
    entries: [
      [0, 118],
      [12, 141],
    ],
    status: "FAIL",
    lastValue: "118",
  },
  "mistyped twice": {
    entries: [
      [0, 14],
      [4, 114],
      [8, 141],
    ],
    status: null,
    lastValue: "141",
  },
  "mistyped, and too cold": {
    entries: [
      [0, 11],
      [1, 118],
      [12, 141],
    ],
    status: "FAIL",
    lastValue: "118",
  },
  "heated, and mistyped at first": {
    entries: [
      [0, 118],
      [12, 411],
      [12.1, 141],
    ],
    status: "FAIL",
    lastValue: "118",
  },
  "cleared and typed anew": {
    entries: [
      [0, 118],
      [12, CLEARED],
      [13, 141],
    ],
    status: "FAIL",
    lastValue: "118",
  },
  "cleared, and measured later on": {
    entries: [
      [0, 118],
      [12, CLEARED],
      [14, 141],
    ],
    status: null,
    lastValue: "141",
  },
  "not measured after all": {
    entries: [
      [0, 118],
      [12, NOT_APPLICABLE],
    ],
    status: null,
    lastValue: null,
  },
};

test("held food that was too cold has failed, also if it is measured again, but not by a slip", async () => {
  const onTablet = await connectTablets("kitchen");
  const { server } = onTablet;
  const find = (sql: string, ...values: string[]) => server.database().query(sql, ...values)[0] ?? {};
  const tom = await signInPerson(server.address, TOM);
  const workflow = find("SELECT id FROM Workflow WHERE name = 'Hot holding' AND active = 1");
  const started: (Story & Readonly<Record<"name" | "listId" | "processId", string>>)[] = [];
  for (const [name, story] of Object.entries(stories)) {
    await tom.mutate("createWorkflowInstance { workflowInstance { id } }", {
      productId: toGlobalId("Product", productIdOf("Mashed potatoes")),
      workflowId: toGlobalId("Workflow", String(workflow.id)),
    });
    // The newest list is the one just made, because the processes are started one after another.
    const list = find("SELECT id, workflowInstanceId FROM ListInstance ORDER BY rowid DESC LIMIT 1");
    started.push({ name, ...story, listId: String(list.id), processId: String(list.workflowInstanceId) });
  }

  const began = clock.now();
  // The tablet sends all of it at once, as after an hour without a connection.
  await onTablet("kitchen", async () => {
    for (const { entries, listId } of started) {
      const [item] = await query(
        "SELECT id FROM ItemResult WHERE listInstanceId = ? AND sortOrder = 0",
        listId,
      );
      const itemResultId = toGlobalId("ItemResult", String(item?.id));
      for (const [minute, entry] of entries) {
        // Goes back to minute 0 for each new story, so that all of them cover the same stretch of
        // time.
        clock.set(began + minute * 60_000);
        const answer = typeof entry === "number" ? { resultDouble: entry } : entry;
        await updateItemResults(
          { itemResults: [{ itemResultId, ...answer }] },
          { personId: TOM },
          dbManager.connections.write,
        );
      }
      const listInstanceId = toGlobalId("ListInstance", listId);
      // The clock still stands at the story's last entry. Without a submission, no temperature of
      // held food would decide anything.
      await submitListItems({ listInstanceId, forceComplete: true }, { personId: TOM });
    }
    // The latest entry is at minute 14, so all of them are in the past by now and none has its
    // time cut down to the present.
    clock.set(began + 60 * 60_000);
  });
  const ends = started.map(({ name, processId }) => ({
    name,
    ...find("SELECT status, lastValue FROM WorkflowInstance WHERE id = ?", processId),
  }));
  expect(ends).toEqual(started.map(({ name, status, lastValue }) => ({ name, status, lastValue })));
});
