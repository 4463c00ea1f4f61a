import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { FeatureToggle, type ItemTemplate, ItemType, type ItemTemplateSavedValue, NAType } from "../entities";
import type { RowOf } from "../entities/declare";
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
         INNER JOIN ItemResultSubListInstance link ON link.listInstanceId = below.listInstanceId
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

    const remembered = await this.findOne({ where: { itemTemplatePath, active: 1 } });
    const updateTime = nowInSeconds();
    const isCleared = !systemRecorded && resultDouble === null && !answer.isManuallyMarkingNA;
    if (remembered && systemRecorded)
      return { savedValue: remembered.lastRecordedValue, useSavedValue: true };
    if (remembered && isCleared) {
      this.update({ id: remembered.id, updateTime, active: 0 });
      return NOTHING_SAVED;
    }
    if (isCleared || systemRecorded) return NOTHING_SAVED;
    if (remembered) this.update({ id: remembered.id, updateTime, lastRecordedValue: resultDouble });
    else
      this.create({
        id: newId(),
        itemTemplatePath,
        itemTemplateParentId: itemTemplate.parentId,
        lastRecordedValue: resultDouble,
        locationId: answer.locationId,
        createTime: updateTime,
        updateTime,
        active: 1,
      });
    return { savedValue: resultDouble, useSavedValue: true };
  }

  /**
   * Forgets that an item was out of order, once it is answered, and the same for the items above that hold its list.
   * `isUpToDate` says that the item's own value was updated already.
   */
  async forgetOutOfOrder(itemResultId: string, isUpToDate: boolean): Promise<void> {
    const path = await this.getItemTemplatePath(itemResultId);
    const marks = await this.read<{ id: string }>(
      `SELECT id FROM ItemTemplateSavedValue WHERE active = 1 AND lastRecordedValue IS NULL
         AND ? LIKE itemTemplatePath || '/%'`,
      [isUpToDate ? (path ?? "") : `${path}/`],
    );
    for (const { id } of marks) this.update({ id, updateTime: nowInSeconds(), active: 0 });
  }

  private async isOutOfOrder({ itemTemplate, resultDouble }: AnswerToRemember): Promise<boolean> {
    if (itemTemplate.naType !== NAType.OutOfOrder || resultDouble !== null) return false;
    const toggles = new BaseRepository(this.connection, FeatureToggle);
    return Boolean((await toggles.findOne({ where: { uniqueId: "OUT_OF_ORDER" } }))?.activated);
  }
}
