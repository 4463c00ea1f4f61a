import { dbManager, type SqlRow } from "../../database";
import { SensorReadingTypeEnum } from "../../database/entities/sensors";

const { TEMPERATURE, TEMPERATURE_SIMULATED } = SensorReadingTypeEnum;

/**
 * SQL: the alert on temperature that lasted at the item's place at that time. A low battery says nothing about the food.
 */
export const ACTIVE_ALERT = `SELECT alert.* FROM ItemTemplate template
  JOIN ScenarioEvent alert ON alert.sensorZoneId = template.sensorZoneId
  WHERE template.id = ?1 AND alert.active = 1
    AND coalesce(alert.startedTime, alert.startTime, 0) <= ?2 AND coalesce(alert.endTime > ?2, 1)
    AND EXISTS (SELECT 1 FROM ScenarioCondition condition WHERE condition.scenarioId = alert.scenarioId
      AND condition.readingType IN (${TEMPERATURE}, ${TEMPERATURE_SIMULATED}))
    AND EXISTS (SELECT 1 FROM SensorZoneInstance placed WHERE placed.sensorZoneId = template.sensorZoneId)
  LIMIT 1`;

export async function getActiveAlert(itemTemplateId: string, time: number | null): Promise<SqlRow | null> {
  const [alert] = await dbManager.runReadQuery(ACTIVE_ALERT, [itemTemplateId, time]);
  return alert ?? null;
}
