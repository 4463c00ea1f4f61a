import { ItemType } from "../app/database/entities";
import { corrects, type Query } from "./edits";
import type { Tablet, World } from "./world";

const READ_ITEM = "SELECT personId, saverId, updateTime FROM ItemResult WHERE id = ?";
/** The file of a photo may come later than the photo itself. */
export const READ_PHOTOS =
  "SELECT resultId AS id FROM ItemResultValue WHERE itemResultId = ? AND active = 1 ORDER BY id";

/** Finds photos that stand neither in their item nor in its history. */
const READ_LOST = `SELECT photo.id, photo.itemResultId FROM File photo WHERE photo.itemResultId IS NOT NULL
  AND NOT EXISTS (SELECT 1 FROM ItemResultValue WHERE itemResultId = photo.itemResultId AND resultId = photo.id AND active = 1)
  AND NOT EXISTS (SELECT 1 FROM ItemAuditValue value JOIN ItemAudit entry ON entry.id = value.itemAuditId
    WHERE value.resultId = photo.id AND value.active = 1 AND entry.itemTemplateId IS NOT NULL)`;

/** Finds photo items that are done without a photo, or open with one. */
const READ_WRONG = `SELECT item.id, item.completionTime FROM ItemResult item
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type = ${ItemType.Photo}
  WHERE coalesce(item.isMarkedNA, 0) = 0 AND (item.completionTime IS NULL) =
    EXISTS (SELECT 1 FROM ItemResultValue WHERE itemResultId = item.id AND active = 1)`;

const without = (photos: readonly string[], others: readonly string[]) =>
  photos.filter((photo) => !others.includes(photo));

/** Remembers who has taken each photo, and who has taken it away. */
export class Photos {
  private readonly takenBy = new Map<string, unknown>();
  /** Photos that their own person has taken away at once. */
  private readonly slips = new Set<string>();

  constructor(private readonly world: World) {}

  async watch<Result>(tablet: Tablet, itemId: string, act: () => Promise<Result>): Promise<Result> {
    const read = async () => {
      const [item = {}] = await this.world.read(tablet, READ_ITEM, itemId);
      const photos = await this.world.read(tablet, READ_PHOTOS, itemId);
      return { entry: { ...item, value: null }, photos: photos.map(({ id }) => String(id)) };
    };
    const before = await read();
    const result = await act();
    const after = await read();
    const { saverId } = after.entry as { readonly saverId?: unknown };
    for (const photo of without(after.photos, before.photos)) this.takenBy.set(photo, saverId);
    if (corrects(after.entry, before.entry))
      for (const photo of without(before.photos, after.photos))
        if (this.takenBy.get(photo) === saverId) this.slips.add(photo);
    return result;
  }

  findFaults(query: Query): readonly string[] {
    return [
      ...query(READ_LOST).flatMap(({ id, itemResultId }) =>
        this.slips.has(String(id)) ? [] : [`Photo ${String(id)} is gone from item ${String(itemResultId)}`],
      ),
      ...query(READ_WRONG).map(({ id, completionTime }) =>
        completionTime === null
          ? `Item ${String(id)} has a photo and is open`
          : `Item ${String(id)} is done without a photo`,
      ),
    ];
  }
}
