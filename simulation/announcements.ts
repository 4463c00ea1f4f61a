/*
 * Confirms announcements on a tablet and remembers which confirmations the tablet's own database
 * then held. `act` collects these keys over the whole run, from whichever tablet it is given, and
 * `findFaults` later compares them with the rows that its query finds.
 */
import { toGlobalId } from "../app/core/globalId";
import { nowInSeconds } from "../app/core/time";
import type { Chance } from "../app/platform/random/chance";
import type { Query } from "./edits";
import { COOKS } from "./location";
import type { Tablet, World } from "./world";

const READ_CONFIRMED = `SELECT announcementId || personId AS key FROM AnnouncementConfirmation
  WHERE personId = ? AND completionTime IS NOT NULL`;

/**
 * Lets people read announcements and answer their questions. Whoever has confirmed one must not be asked for it again.
 */
export class Announcements {
  private readonly confirmed = new Set<string>();

  constructor(private readonly world: World) {}

  async act(chance: Chance, tablet: Tablet): Promise<string> {
    const known = await this.world.read(tablet, "SELECT id FROM Announcement ORDER BY id");
    if (known.length === 0) return "finds no announcements";
    const personId = chance.pick(COOKS);
    const isRight = chance.happens(0.7);
    const input = {
      personId: toGlobalId("Person", personId),
      announcementId: toGlobalId("Announcement", String(chance.pick(known).id)),
      ...(isRight ? { completionTimestamp: nowInSeconds() } : { failedAttempts: 1 }),
    };
    const mutation = "createAnnouncementConfirmation { clientMutationId }";
    // A failed mutation is swallowed, since the read that follows decides what counts as
    // confirmed: rows with a completion time, whether this call or an earlier one wrote them.
    await tablet.device.mutate(mutation, input).catch(() => undefined);
    for (const { key } of await this.world.read(tablet, READ_CONFIRMED, personId))
      this.confirmed.add(String(key));
    return `reads an announcement as ${personId.slice(0, 2)}`;
  }

  findFaults(query: Query): readonly string[] {
    // Reads the confirmations of every cook, as `act` may have picked any of them.
    const there = new Set(COOKS.flatMap((id) => query(READ_CONFIRMED, id).map(({ key }) => key)));
    return [...this.confirmed]
      .filter((key) => !there.has(key))
      .map((key) => `Announcement ${key} was read, and is asked for again`);
  }
}
