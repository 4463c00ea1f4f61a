import type { BatchRunner } from "../batches";

export type JsonObject = Readonly<Record<string, unknown>>;

export const parseJson = (text: string | null): JsonObject | null =>
  text === null ? null : (JSON.parse(text) as JsonObject);

/** The name of a label's background picture in the location's media folder. */
export async function getBackgroundFile(
  connection: BatchRunner,
  backgroundId: string | null,
): Promise<string | null> {
  if (backgroundId === null) return null;
  const [row] = await connection.runQuery(
    `SELECT File.local FROM DateCodeBackground INNER JOIN File ON File.id = DateCodeBackground.fileId
     WHERE DateCodeBackground.id = ? AND DateCodeBackground.active = 1 AND File.active = 1`,
    [backgroundId],
  );
  return (row?.local as string | null | undefined) || null;
}
