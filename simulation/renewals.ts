import type { Chance } from "../app/platform/random/chance";
import type { Edits, Query } from "./edits";
import type { Tablet, World } from "./world";

const READ_CREATED = "SELECT id FROM ListInstance WHERE syncedTime IS NULL";
const READ_EMPTIED = "SELECT id FROM ListInstance WHERE isTopLevel IS NULL";

/** Updates the application, has the location downloaded again, or removes it and adds it again. */
export class Renewals {
  /** Lists that were new on a tablet before its update. An older version doesn't say what the column says. */
  private readonly created = new Set<string>();
  private readonly updated = new Set<string>();

  constructor(
    private readonly world: World,
    private readonly edits: Edits,
  ) {}

  async act(chance: Chance, tablet: Tablet): Promise<string> {
    const { device, name } = tablet;
    if (!device.isReady) return "waits for its data";
    const action = chance.weigh({ update: this.updated.has(name) ? 0 : 2, setAside: 1, remove: 1 });
    if (action === "update") {
      this.updated.add(name);
      for (const { id } of await this.world.read(tablet, READ_CREATED)) this.created.add(String(id));
      await this.world.restart(name, (stored) => stored.makeOlder());
      return "updates the application";
    }
    const isDiskFull = chance.happens(0.5);
    const waiting = await this.world.readUnsent(tablet);
    // Whoever removes a location gives up what waits there. Only for notes is it known what that means.
    const canRemove = waiting.every(({ tableName }) => tableName === "Note");
    await this.world.restart(name, async (stored) => {
      await stored.setAside(isDiskFull);
      if (action !== "remove" || !canRemove) return;
      await stored.remove();
      this.edits.giveUp(tablet, new Set(waiting.map(({ itemId }) => String(itemId))));
    });
    return action === "remove" && canRemove
      ? "removes the location and adds it again"
      : "downloads everything again";
  }

  findFaults(query: Query): readonly string[] {
    return query(READ_EMPTIED)
      .filter(({ id }) => !this.created.has(String(id)))
      .map(({ id }) => `An update has emptied a column of list ${String(id)}`);
  }
}
