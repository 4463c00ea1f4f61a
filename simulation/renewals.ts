import type { Chance } from "../app/platform/random/chance";
import { type Edits, nameEntry, type Query } from "./edits";
import type { Tablet, World } from "./world";

const READ_CREATED = "SELECT id FROM ListInstance WHERE syncedTime IS NULL";
const READ_NOTES = "SELECT id FROM Note WHERE body LIKE 'entry-%' ORDER BY id";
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

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const { device, name } = tablet;
    if (!device.isReady) return "waits for its data";
    const action = chance.weigh({ update: this.updated.has(name) ? 0 : 2, setAside: 1, remove: 2 });
    if (action === "update") {
      this.updated.add(name);
      for (const { id } of await this.world.read(tablet, READ_CREATED)) this.created.add(String(id));
      await this.world.restart(name, (stored) => stored.makeOlder());
      return "updates the application";
    }
    if (action === "remove" && (await this.remove(chance, tablet, nameEntry(count))))
      return "removes the location and adds it again";
    const isDiskFull = chance.happens(0.5);
    await this.world.restart(name, (stored) => stored.setAside(isDiskFull));
    return "downloads everything again";
  }

  findFaults(query: Query): readonly string[] {
    return query(READ_EMPTIED)
      .filter(({ id }) => !this.created.has(String(id)))
      .map(({ id }) => `An update has emptied a column of list ${String(id)}`);
  }

  /**
   * Sends everything, changes a note, and removes the location before that is sent, too. The change must not come back.
   * False if there is no note, or if something else waits, whose loss would be a fault.
   */
  private async remove(chance: Chance, tablet: Tablet, text: string): Promise<boolean> {
    const { device, name } = tablet;
    const notes = await this.world.read(tablet, READ_NOTES);
    if (notes.length === 0) return false;
    tablet.fault = undefined;
    device.setConnectivity("wifi");
    device.sync();
    await this.world.finish((one) => one === tablet && (device.state.syncingManually || device.isUploading));
    const id = String(chance.pick(notes).id);
    await this.edits.watch(tablet, () => device.writeNote(id, text));
    if ((await this.world.readUnsent(tablet)).some(({ itemId }) => itemId !== id)) return false;
    await this.world.restart(name, async (stored) => {
      await stored.setAside(false);
      await stored.remove();
      this.edits.giveUp(tablet, id);
    });
    return true;
  }
}
