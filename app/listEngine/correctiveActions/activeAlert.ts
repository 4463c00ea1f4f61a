import { dbManager, type SqlRow } from "../../database";

/** The unresolved alert of a sensor at the item's place. */
export async function getActiveAlert(itemTemplateId: string): Promise<SqlRow | null> {
  const [alert] = await dbManager.runReadQuery(
    `SELECT alert.* FROM ItemTemplate template
      JOIN ScenarioEvent alert ON alert.sensorZoneId = template.sensorZoneId
      WHERE template.id = ? AND alert.active = 1 AND alert.endTime IS NULL
        AND EXISTS (SELECT 1 FROM SensorZoneInstance placed WHERE placed.sensorZoneId = template.sensorZoneId)
      LIMIT 1`,
    [itemTemplateId],
  );
  return alert ?? null;
}
