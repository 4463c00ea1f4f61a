import type { Chance } from "../app/platform/random/chance";
import { readLongestSpan } from "../server/sync/punches";
import { COOKS } from "./location";
import type { Tablet, World } from "./world";

/** Reads when a person's work and breaks began and ended, each as it was pressed or entered by hand. */
const READ_PRESSES = `SELECT id, 'work' AS kind, createTime AS entered, clockIn AS start, clockOut AS end
    FROM ClockPunch WHERE personId = ?
  UNION ALL SELECT break.id, 'break', break.createTime, break.startTime, break.endTime FROM ClockPunch punch
    JOIN ShiftActivity break ON break.clockPunchId = punch.parentId WHERE punch.personId = ?`;
/** Reads the hours that count. A break without an end ends with the work. */
const READ_SPANS = `SELECT 'work' AS kind, createTime AS entered, manualOutNote AS note, clockIn AS start, clockOut AS end
    FROM ClockPunch WHERE personId = ? AND active = 1
  UNION ALL SELECT 'break', break.createTime, break.manualEndNote, break.startTime,
      coalesce(break.endTime, punch.clockOut) FROM ClockPunch punch
    JOIN ShiftActivity break ON break.clockPunchId = punch.parentId AND break.active = 1
    WHERE punch.personId = ? AND punch.active = 1 ORDER BY start`;

const KINDS = ["work", "break"] as const;
type Kind = (typeof KINDS)[number];

/** In unix seconds. */
interface Span {
  readonly kind: Kind;
  readonly start: number;
  readonly end: number | null;
}

/** A span as it counts. */
interface PaidSpan extends Span {
  /** When its start was entered. */
  readonly entered: number;
  /** Why its end was entered by hand. */
  readonly note: string | null;
}

interface Press {
  readonly kind: Kind;
  readonly edge: "start" | "end";
  readonly time: number;
  /** When the start was entered. */
  readonly entered: number;
}

const isWithin =
  (time: number) =>
  ({ start, end }: Span): boolean =>
    start < time && (end === null || time < end);

/** Remembers what people did at the time clocks, to compare it with the hours for which they are paid. */
export class Punches {
  private readonly presses = new Map<string, Press[]>();

  constructor(private readonly world: World) {}

  /** Notes what the device has stored, since a press that fails may have been stored all the same. */
  async act(chance: Chance, tablet: Tablet): Promise<string> {
    const cook = chance.pick(COOKS);
    const before = await this.read(tablet, cook);
    const earlier = this.presses.get(cook) ?? [];
    const since = Math.max(0, ...earlier.map(({ time }) => time));
    const pressed = await tablet.device.pressClock(chance, cook, since).catch(() => undefined);
    const added = [...(await this.read(tablet, cook))].filter(([key]) => !before.has(key));
    this.presses.set(cook, [...earlier, ...added.map(([, press]) => press)]);
    return `clocks ${cook.slice(0, 2)}: ${pressed ? `${pressed.action} at ${pressed.at}, entered at ${pressed.now}` : "fails"}`;
  }

  findFaults(): readonly string[] {
    const database = this.world.server.database();
    const longest = readLongestSpan(database);
    return COOKS.flatMap((cook) => {
      const spans = database.query(READ_SPANS, cook, cook) as unknown as readonly PaidSpan[];
      const work = spans.filter(({ kind }) => kind === "work");
      return KINDS.flatMap((kind) => {
        const own = spans.filter((span) => span.kind === kind);
        // Clocking out also ends a break, unless another tablet still has the person at work later. So does clocking in at
        // a tablet that hasn't heard of the work, unless the break or its end was entered by hand afterwards.
        const isEnteredLater = (span: PaidSpan, { entered }: Press) =>
          span.note !== null || span.entered >= entered;
        const endsBreak = (press: Press) =>
          press.edge === "end"
            ? work.some(({ end }) => end === press.time)
            : work.some(isWithin(press.time)) &&
              !own.some((span) => isWithin(press.time)(span) && isEnteredLater(span, press));
        // Whoever enters by hand that they came is back from the breaks that were entered before.
        const isBack = ({ edge, entered }: Press) =>
          edge === "start" && own.some((span) => span.end === entered && span.entered < entered);
        const presses = (this.presses.get(cook) ?? []).flatMap((press): readonly Press[] => {
          if (press.kind === kind) return [press];
          if (kind === "work") return [];
          const end = { ...press, edge: "end" as const };
          return [
            ...(endsBreak(press) ? [end] : []),
            ...(isBack(press) ? [{ ...end, time: press.entered }] : []),
          ];
        });
        // A break counts only during work, even if a tablet that hasn't heard of the end of the work has recorded one.
        const counts = (...times: readonly number[]) =>
          kind === "work" || work.some((span) => times.every((time) => isWithin(time)(span)));
        return [...findTwice(own, longest), ...findWrongHours(presses, own, counts)].map(
          (fault) => `${cook.slice(0, 2)} ${fault}, ${kind}: ${JSON.stringify(own)}`,
        );
      });
    });
  }

  private async read(tablet: Tablet, cook: string): Promise<ReadonlyMap<string, Press>> {
    const rows = await this.world.read(tablet, READ_PRESSES, cook, cook);
    return new Map(
      rows.flatMap(({ id, kind, entered, ...times }) =>
        (["start", "end"] as const)
          .filter((edge) => times[edge] !== null)
          .map((edge) => [
            `${String(id)} ${edge} ${String(times[edge])}`,
            { kind: kind as Kind, edge, time: Number(times[edge]), entered: Number(entered) },
          ]),
      ),
    );
  }
}

const findTwice = (spans: readonly Span[], longest: number): readonly string[] =>
  spans
    .filter(({ start }, at) =>
      spans.slice(0, at).some((earlier) => (earlier.end ?? earlier.start + longest) > start),
    )
    .map(({ start }) => `is there twice at ${start}`);

/**
 * Compares the time between every two presses with the paid hours: time after a start has to be among them, time after
 * an end must not be, unless the next press is an end too.
 */
function findWrongHours(
  presses: readonly Press[],
  spans: readonly Span[],
  counts: (...times: readonly number[]) => boolean,
): readonly string[] {
  const times = [...new Set(presses.map(({ time }) => time))].toSorted((one, other) => one - other);
  const edgesAt = (time: number | undefined) =>
    new Set(presses.filter((press) => press.time === time).map(({ edge }) => edge));
  return times.flatMap((time, at) => {
    const next = times[at + 1];
    const [edges, following] = [edgesAt(time), edgesAt(next)];
    if (edges.size > 1 || (edges.has("end") && following.has("end"))) return [];
    const middle = next === undefined ? time + 0.5 : (time + next) / 2;
    const isThere = spans.some(isWithin(middle));
    const isStart = edges.has("start");
    if (isThere === isStart || !counts(...(isStart ? [time] : []), middle)) return [];
    return [`has ${isThere ? "too many" : "lost"} hours from ${time} to ${next}`];
  });
}
