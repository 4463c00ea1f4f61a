/*
 * Makes cooks and managers act at random on shifts through the tablets, then checks who ended up
 * with which shift. Each act reads the server's database, picks a move by chance and sends it as a
 * mutation under a name made from the entry's number. The owners read at construction stay fixed
 * as the starting point, so an instance has to exist before the first act. At the end the approved
 * trades are replayed against them and compared with the owners that the database then gives.
 */
import { toGlobalId } from "../app/core/globalId";
import type { Chance } from "../app/platform/random/chance";
import { readRecords } from "../server/data/records";
import type { ShiftRelease, ShiftTrade } from "../server/data/scheduling";
import { personIdOf } from "../server/demo/location";
import { nameEntry } from "./edits";
import { COOKS } from "./location";
import type { Requests } from "./requests";
import type { Tablet, World } from "./world";

const MANAGERS = ["Maria Alvarez", "Daniel Okafor"].map(personIdOf);
const READ_SHIFTS = `SELECT parentId, personId FROM ScheduleShift
  WHERE active = 1 AND currentPublishedVersion = 1 AND personId IN (SELECT value FROM json_each(?))
  ORDER BY startTime`;

const globalIdOf = (shiftId: string) => toGlobalId("ScheduleShift", shiftId);

/** Lets cooks give shifts away and trade them, and managers decide on that. What they act on may be outdated. */
export class Trades {
  /**
   * Maps each shift's parentId to its first owner. It also limits which releases and trades are
   * considered, and is never updated after approvals.
   */
  private readonly owners: ReadonlyMap<string, string>;

  constructor(
    private readonly world: World,
    private readonly requests: Requests,
  ) {
    this.owners = this.readOwners();
  }

  act(chance: Chance, tablet: Tablet, count: number): string {
    const id = nameEntry(count);
    const waiting = this.readTrades().filter(({ status }) => status.startsWith("PENDING"));
    // A tablet may still show a request that was answered meanwhile, so those are answered too.
    const seen = chance.happens(0.8) ? waiting : this.readTrades();
    // A release is matched by its own id, which has to be a shift's parentId. This `id` hides the
    // entry's name from above.
    const released = this.read<ShiftRelease>("ShiftRelease").filter(
      ({ id, isOpen }) => isOpen && this.owners.has(id),
    );
    // A weight of 0 rules out moves that have nothing to act on, so the picks below get a filled
    // list. With all four possible the weights add up to 11, of which answering has 6.
    const action = chance.weigh({
      give: 1,
      take: released.length > 0 ? 2 : 0,
      swap: 2,
      answer: seen.length > 0 ? 6 : 0,
    });
    const ask = (personId: string, mutation: string, input: object, count?: () => number): string => {
      this.requests.send(tablet, { personId, mutation, input, id, count });
      return `asks as ${personId.slice(0, 4)} for ${mutation} ${id}`;
    };
    if (action === "answer") return this.answer(chance, chance.pick(seen), id, ask);
    if (action === "take")
      return ask(chance.pick(COOKS), "pickupShift", {
        scheduleShiftParentId: globalIdOf(chance.pick(released).id),
      });

    // Read anew, since approvals may have moved shifts: the request has to come from the present
    // owner, not the first one.
    const owners = [...this.readOwners()];
    const [shift, owner] = chance.pick(owners);
    if (action === "give") return ask(owner, "releaseShift", { id: globalIdOf(shift) });
    const [other] = chance.pick(owners);
    const shifts = { scheduleShiftParentId: globalIdOf(shift), requestedShiftParentId: globalIdOf(other) };
    // The entry's name goes along as the reason, by which the trades that this request created can
    // be counted later.
    return ask(
      owner,
      "tradeShift",
      { ...shifts, requestedReason: id },
      () => this.readTrades().filter(({ reason }) => reason === id).length,
    );
  }

  /** Checks that each shift belongs to the person to whom the last approved request gave it. */
  findFaults(): readonly string[] {
    const approved = this.readTrades().filter(({ status }) => status === "APPROVED");
    const owners = this.readOwners();
    return [...this.owners].flatMap(([id, first]) => {
      const own = approved.filter(({ shiftId, requestedShiftId }) =>
        [shiftId, requestedShiftId].includes(id),
      );
      // Without approved trades this is -Infinity and `right` stays empty, so the first owner must
      // still have the shift. If A swaps shift 1 for B's shift 2 at 100 and C picks up shift 1 at
      // 200, only 200 counts for shift 1, which must be C's, while shift 2 stays with A.
      const last = Math.max(...own.map(({ approvedTime }) => approvedTime ?? 0));
      const right = own
        .filter(({ approvedTime }) => approvedTime === last)
        .map(({ shiftId, coworkerId, ownerId }) => (shiftId === id ? coworkerId : ownerId));
      const owner = owners.get(id);
      // Trades approved at the same time leave their order open, so each of their receivers is
      // accepted.
      if (right.length === 0 ? owner === first : right.includes(owner ?? null)) return [];
      return [`Shift ${id} is with ${owner}, and was given to ${right.join() || first}`];
    });
  }

  private answer(
    chance: Chance,
    { id: tradeId, type, isAccepted, ownerId, coworkerId }: ShiftTrade,
    reason: string,
    ask: (personId: string, mutation: string, input: object, count?: () => number) => string,
  ): string {
    const id = toGlobalId("ScheduleShiftTrade", tradeId);
    const isSwap = type === "SWAP";
    // Managers may also decide before the coworker agrees: an unaccepted swap gets past this line
    // in 20% of cases, and 90% of those go to a manager.
    if (isSwap && chance.happens(isAccepted ? 0.2 : 0.8))
      return ask(coworkerId, chance.happens(0.9) ? "acceptShiftTrade" : "rejectShiftTrade", { id });
    const kind = isSwap ? "ShiftTrade" : "ShiftPickup";
    if (chance.happens(0.1))
      return ask((isSwap && ownerId) || coworkerId, `cancel${kind}`, { scheduleShiftTradeId: id });
    return ask(
      chance.pick(MANAGERS),
      `${chance.happens(0.8) ? "approve" : "deny"}${kind}`,
      { id, reason },
      () => this.readTrades().filter(({ approverReason }) => approverReason === reason).length,
    );
  }

  private read<T extends { readonly id: string }>(type: "ShiftRelease" | "ShiftTrade"): readonly T[] {
    return readRecords<T>(this.world.server.database(), type);
  }

  private readTrades(): readonly ShiftTrade[] {
    return this.read<ShiftTrade>("ShiftTrade").filter(({ shiftId }) => this.owners.has(shiftId));
  }

  private readOwners(): ReadonlyMap<string, string> {
    const rows = this.world.server.database().query(READ_SHIFTS, JSON.stringify(COOKS));
    return new Map(rows.map(({ parentId, personId }) => [String(parentId), String(personId)]));
  }
}
