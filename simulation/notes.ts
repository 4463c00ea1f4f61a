/*
 * Writes new notes into the logbook through a tablet's device, rewrites known ones and comments on
 * them. Each of these calls runs inside the shared edits' watch, and the class itself remembers
 * nothing for a check at the end.
 */
import type { Chance } from "../app/platform/random/chance";
import { type Edits, nameEntry } from "./edits";
import type { Tablet, World } from "./world";

const FLAGS = ["NONE", "FLAGGED", "RESOLVED"];

/** Lets people write notes in the logbook, change them and comment on them. */
export class Notes {
  constructor(
    private readonly world: World,
    private readonly edits: Edits,
  ) {}

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const { device } = tablet;
    const notes = await this.world.read(tablet, "SELECT id FROM Note WHERE body LIKE 'entry-%' ORDER BY id");
    const isKnown = notes.length > 0;
    // Without notes the other two weights are 0, which leaves only a new note, so the picks below
    // don't meet an empty list.
    const action = chance.weigh({ create: 1, change: isKnown ? 2 : 0, comment: isKnown ? 1 : 0 });
    const text = nameEntry(count);
    const known = action === "create" ? undefined : String(chance.pick(notes).id);
    if (action !== "comment" || known === undefined) {
      const written = await this.edits.watch(tablet, () => device.writeNote(known, text));
      return `writes ${text} into note ${written?.slice(0, 6)}`;
    }
    const flag = chance.pick(FLAGS);
    await this.edits.watch(tablet, () => device.comment(known, text, flag));
    return `comments on note ${known.slice(0, 6)} with ${text}, ${flag}`;
  }
}
