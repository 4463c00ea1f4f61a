import { dbManager } from "../../../database";
import { emitNewDirtyRecord } from "../../../database/localChanges";

export interface LabelWithCache {
  readonly id: string;
  readonly productName: string | null;
  /** A JSON text. The cache is under "cache". */
  readonly templateVars: string;
}

export const findLabelsWithCache = async (): Promise<readonly LabelWithCache[]> =>
  dbManager.connections.read.runQuery<LabelWithCache>(
    "SELECT id, productName, templateVars FROM DateCode WHERE templateVars LIKE '%cache%'",
  );

/** Deletes the caches of all labels, or of none if one can't be read. The server gets the change. */
export const deleteLabelCaches = async (): Promise<void> => {
  const labels = dbManager.connections.write.getRepository("DateCode");
  for (const { id, templateVars } of await findLabelsWithCache()) {
    const { cache, ...values } = JSON.parse(templateVars) as Readonly<Record<string, unknown>>;
    if (cache !== undefined) labels.update({ id, templateVars: JSON.stringify(values) });
  }
  await labels.save();
  emitNewDirtyRecord();
};
