/*
 * Compares the flags that the current answers of a list should raise with those stored, and
 * rewrites the flags of the items where the two differ. Both sets are read together, grouped by
 * item result and compared by the parent ids of the flags. Changes gather in one repository and
 * are saved once at the end.
 */
import { groupBy } from "../../core/records/groupBy";
import type { Connection, RowOf } from "../../database";
import type { ItemTemplate } from "../../database/entities/itemTemplates";

/**
 * Each row is a whole template, so it can be handed on as one; the id of the item result needs a
 * name of its own beside the template's `id`.
 */
const READ_ITEMS = `SELECT template.*, item.id AS itemResultId, item.resultDouble, item.locationId AS place
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  WHERE item.listInstanceId = ? AND item.active = 1 AND template.itemTemplateFlagConditionSetId IS NOT NULL`;

const READ_FLAGS = `SELECT raised.itemResultId, flag.parentId
  FROM ItemResult item JOIN ItemResultHasItemFlag raised ON raised.itemResultId = item.id AND raised.active = 1
  JOIN ItemFlag flag ON flag.id = raised.itemFlagId WHERE item.listInstanceId = ?`;

interface FlaggedItem extends RowOf<typeof ItemTemplate> {
  readonly itemResultId: string;
  readonly resultDouble: number | null;
  readonly place: string | null;
}
interface Flag {
  readonly itemResultId: string;
  readonly parentId: string;
}

/**
 * Sorted, so that the order of rows makes no difference. An item without flags gives the same text
 * on both sides.
 */
const namesOf = (flags: readonly Flag[] = []): string =>
  flags
    .map(({ parentId }) => parentId)
    .toSorted()
    .join();

/** Brings the flags of a list in line with answers that other devices have given. Only differences are written. */
export async function followFlags(
  connection: Connection,
  listInstanceId: string,
  time: number,
): Promise<void> {
  const { items, stored } = await connection.readTogether<{ items: FlaggedItem; stored: Flag }>({
    items: [READ_ITEMS, [listInstanceId]],
    stored: [READ_FLAGS, [listInstanceId]],
  });
  if (items.length === 0) return;
  const raised = await connection.getRepository("ItemFlag").getItemFlags(
    items.map((template) => ({
      template,
      itemResultId: template.itemResultId,
      value: template.resultDouble,
    })),
  );
  // Both results keep their order: what should be raised first, what is stored second.
  const [raisedBy, storedBy] = [raised, stored].map((flags: readonly Flag[]) =>
    groupBy(flags, ({ itemResultId }) => itemResultId),
  );
  const flags = connection.getRepository("ItemResultHasItemFlag");
  for (const template of items) {
    const { itemResultId, resultDouble, place } = template;
    if (namesOf(raisedBy?.get(itemResultId)) !== namesOf(storedBy?.get(itemResultId)))
      await flags.updateAndGetActiveResultFlags(template, resultDouble, itemResultId, place ?? "", time);
  }
  // Writes what the loop has gathered.
  await flags.save();
}
