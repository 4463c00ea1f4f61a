import { permanentAssignmentOf } from "../app/listEngine/permanentAssignment";
import { FOOD } from "./templates";
import type { Tablet, World } from "./world";

/** Reads what lists begin with, by item: its last value, and who has it in all lists. The latest is last. */
const READ_STANDING = `SELECT itemTemplateParentId AS itemId, 'value' AS kind, active,
    iif(active = 1, lastRecordedValue, NULL) AS standing, updateTime FROM ItemTemplateSavedValue
  UNION ALL SELECT itemTemplateId, 'assignee', active, iif(active = 1 AND persist = 1, assignedId, NULL), updateTime
    FROM ItemAssignment WHERE itemTemplateId IS NOT NULL
  ORDER BY updateTime, active`;

const READ_LIST = `SELECT template.parentId AS itemId, item.resultDouble AS value,
    (SELECT assignedId FROM ItemAssignment WHERE id = item.assignmentId AND active = 1 AND persist = 1) AS assignee
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId WHERE item.listInstanceId = ?`;

/** Reads open items that don't name the assignment which holds in all lists. Some are assigned in their list only. */
const READ_WRONGLY_ASSIGNED = `SELECT item.id, item.assignmentId FROM ItemResult item
  JOIN ListInstance list ON list.id = item.listInstanceId AND list.active = 1 AND list.completionTime IS NULL
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
  LEFT JOIN ItemAssignment own ON own.id = item.assignmentId
  WHERE item.completionTime IS NULL AND (item.assignmentId IS NULL OR own.itemTemplateId IS NOT NULL)
    AND item.assignmentId IS NOT ${permanentAssignmentOf("template.parentId")}`;

/** What somebody has left for the next lists. */
interface Legacy {
  readonly tablet: string;
  readonly standing: unknown;
  /** In unix seconds, as the tablet knows it. */
  readonly time: number;
}

/** Remembers what people leave for the next lists: the last values of items, and who has which item. */
export class NextLists {
  /** The latest by item and kind. Several tablets may leave something in the same second. */
  private readonly latest = new Map<string, readonly Legacy[]>();

  constructor(private readonly world: World) {}

  /** Notes what an action leaves for the next lists. */
  async watch<Result>(tablet: Tablet, act: () => Promise<Result>): Promise<Result> {
    const before = await this.read(tablet);
    try {
      return await act();
    } finally {
      for (const [key, { standing, updateTime }] of await this.read(tablet)) {
        const old = before.get(key);
        if (standing === old?.standing && updateTime === old?.updateTime) continue;
        const time = Math.max(Number(updateTime), tablet.device.now());
        const others = (this.latest.get(key) ?? []).filter(
          (other) => other.time > time || (other.time === time && other.tablet !== tablet.name),
        );
        const isLatest = others.every((other) => other.time === time);
        this.latest.set(key, isLatest ? [...others, { tablet: tablet.name, standing, time }] : others);
      }
    }
  }

  /** Checks who has the items of open lists. Then creates one more list, and checks what it begins with. */
  async findFaults(): Promise<readonly string[]> {
    const [tablet] = this.world.tablets;
    if (!tablet) return [];
    const wrong = await tablet.device.query(READ_WRONGLY_ASSIGNED);
    const items = await tablet.device.query(READ_LIST, await tablet.device.createList(FOOD));
    const faults = items.flatMap(({ itemId, ...begun }) =>
      Object.entries(begun).flatMap(([kind, value]) => {
        const right = this.latest.get(`${String(itemId)}/${kind}`)?.map(({ standing }) => standing);
        if (!right || right.includes(value)) return [];
        return [
          `The next list begins with ${kind} ${String(value)} for ${right.map(String).join(" or ")} in ${String(itemId)}`,
        ];
      }),
    );
    return [
      ...wrong.map(
        ({ id, assignmentId }) => `Item ${String(id)} has the wrong assignment ${String(assignmentId)}`,
      ),
      ...faults,
    ];
  }

  private async read(tablet: Tablet) {
    const rows = await this.world.read(tablet, READ_STANDING);
    return new Map(rows.map((row) => [`${String(row.itemId)}/${String(row.kind)}`, row]));
  }
}
