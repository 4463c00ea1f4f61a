import { groupBy } from "../../core/records/groupBy";
import { idOf } from "../../core/uuid";
import { markRows } from "../dirtyMarks";
import { FeatureToggle, type ItemTemplate, ItemType, type ItemTemplateSavedValue, NAType } from "../entities";
import type { RowOf } from "../entities/declare";
import { LATEST_FIRST, timeAfter } from "../latest";
import { BaseRepository } from "./BaseRepository";

interface AnswerToRemember {
  readonly itemResultId: string;
  readonly itemTemplate: Pick<
    RowOf<typeof ItemTemplate>,
    "type" | "naType" | "usePreviousResult" | "parentId"
  >;
  readonly systemRecorded: boolean;
  readonly resultDouble: number | null;
  readonly isManuallyMarkingNA: boolean;
  readonly locationId: string;
}

interface SavedValue {
  readonly savedValue: number | null;
  readonly useSavedValue: boolean;
}

type Row = RowOf<typeof ItemTemplateSavedValue>;

const NOTHING_SAVED: SavedValue = { savedValue: null, useSavedValue: false };
const TYPES_THAT_CARRY_OVER: readonly (number | null)[] = [
  ItemType.Measurement,
  ItemType.Rating_1_5,
  ItemType.Rating_1_10,
  ItemType.RatingCustom,
];

/** The last answer to an item, which the next list of the same template begins with. */
export class ItemTemplateSavedValueRepository extends BaseRepository<typeof ItemTemplateSavedValue> {
  /** The item's place, from the top-level list down. It is the same in all lists of these templates. */
  async getItemTemplatePath(itemResultId: string): Promise<string | undefined> {
    const [row] = await this.read<{ path: string }>(
      `WITH RECURSIVE Place(itemResultId, path) AS (
         SELECT ir.id, it.listId || '/' || it.parentId
         FROM ItemResult ir INNER JOIN ItemTemplate it ON it.id = ir.itemTemplateId
         WHERE ir.id = ?
         UNION
         SELECT above.id, it.listId || '/' || it.parentId || '/' || path
         FROM Place
         INNER JOIN ItemResult below ON below.id = Place.itemResultId
         INNER JOIN ListInstance list ON list.id = below.listInstanceId AND list.isTopLevel IS NOT 1
         INNER JOIN ItemResultSubListInstance link ON link.listInstanceId = list.id
         INNER JOIN ItemResult above ON above.id = link.itemResultId
         INNER JOIN ItemTemplate it ON it.id = above.itemTemplateId)
       SELECT path FROM Place ORDER BY LENGTH(path) DESC LIMIT 1`,
      [itemResultId],
    );
    return row?.path;
  }

  /** Whether the answer is replaced by the remembered value. Also updates what is remembered. */
  async getSavedValue(answer: AnswerToRemember): Promise<SavedValue> {
    const { itemTemplate, systemRecorded, resultDouble } = answer;
    const carriesOver =
      Boolean(itemTemplate.usePreviousResult) && TYPES_THAT_CARRY_OVER.includes(itemTemplate.type);
    if (!carriesOver && !(await this.isOutOfOrder(answer))) return NOTHING_SAVED;
    const itemTemplatePath = await this.getItemTemplatePath(answer.itemResultId);
    if (itemTemplatePath === undefined) return NOTHING_SAVED;

    const known = await this.find({ where: { itemTemplatePath }, order: LATEST_FIRST });
    const remembered = known[0]?.active ? known[0] : undefined;
    if (systemRecorded)
      return remembered ? { savedValue: remembered.lastRecordedValue, useSavedValue: true } : NOTHING_SAVED;
    if (resultDouble === null && !answer.isManuallyMarkingNA) {
      if (remembered) this.forget(known);
      return NOTHING_SAVED;
    }
    this.remember(known, {
      itemTemplatePath,
      itemTemplateParentId: itemTemplate.parentId,
      lastRecordedValue: resultDouble,
      locationId: answer.locationId,
    });
    return { savedValue: resultDouble, useSavedValue: true };
  }

  /**
   * Forgets that an item was out of order, once it is answered, and the same for the items above that hold its list.
   * `isUpToDate` says that the item's own value was updated already.
   */
  async forgetOutOfOrder(itemResultId: string, isUpToDate: boolean): Promise<void> {
    const path = await this.getItemTemplatePath(itemResultId);
    const rows = await this.read<Row>(
      `SELECT * FROM ItemTemplateSavedValue WHERE ? LIKE itemTemplatePath || '/%'
        ORDER BY updateTime DESC, active DESC`,
      [isUpToDate ? (path ?? "") : `${path}/`],
    );
    for (const known of groupBy(rows, (row) => String(row.itemTemplatePath)).values())
      if (known[0]?.active && known[0].lastRecordedValue === null) this.forget(known);
  }

  /** Writes the row that every device has for the place. `known` are all rows for it, the latest first. */
  private remember(known: readonly Row[], value: Partial<Row>): void {
    const id = idOf("saved value", value.itemTemplatePath ?? "", value.locationId ?? "");
    const time = timeAfter(known[0]);
    this.retire(known.filter((row) => row.id !== id));
    const { createTime = time } = known.find((row) => row.id === id) ?? {};
    this.upsert({ ...value, id, createTime, updateTime: time, active: 1 });
    this.append([markRows(this.entity.tableName, [id])]);
  }

  private forget([latest, ...older]: readonly Row[]): void {
    if (latest) this.update({ id: latest.id, updateTime: timeAfter(latest), active: 0 });
    this.retire(older);
  }

  /** Takes rows out of use that a later one has replaced. They keep their time, since they say nothing new. */
  private retire(rows: readonly Row[]): void {
    for (const { id, active } of rows) if (active) this.update({ id, active: 0 });
  }

  private async isOutOfOrder({ itemTemplate, resultDouble }: AnswerToRemember): Promise<boolean> {
    if (itemTemplate.naType !== NAType.OutOfOrder || resultDouble !== null) return false;
    const toggles = new BaseRepository(this.connection, FeatureToggle);
    return Boolean((await toggles.findOne({ where: { uniqueId: "OUT_OF_ORDER" } }))?.activated);
  }
}
