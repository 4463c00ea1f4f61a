import type { Chance } from "../app/platform/random/chance";
import type { Edits, Query } from "./edits";
import type { Tablet, World } from "./world";

/** Reads the lists that have come from the server. An older version could not have sent the column with new ones. */
const READ_LISTS = "SELECT id FROM ListInstance WHERE syncedTime IS NOT NULL AND isTopLevel IS NOT NULL";

/** Updates the application, has the location downloaded again, or removes it and adds it again. */
export class Renewals {
  /** Lists of which the server knows what the column says that an update adds. */
  private readonly known = new Set<string>();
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
      for (const { id } of await this.world.read(tablet, READ_LISTS)) this.known.add(String(id));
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
    return [...this.known].flatMap((id) =>
      query("SELECT 1 FROM ListInstance WHERE id = ? AND isTopLevel IS NULL", id).map(
        () => `An update has emptied a column of list ${id}`,
      ),
    );
  }
}
