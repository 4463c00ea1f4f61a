import type { RowOf, WorkOrderInstanceProperty } from "../entities";
import { ItemType } from "../entities/itemTemplates";
import { BaseRepository } from "./BaseRepository";

export class WorkOrderInstancePropertyRepository extends BaseRepository<typeof WorkOrderInstanceProperty> {
  /** The properties without a value. */
  getIncompleteItems(workOrderInstanceId: string): Promise<RowOf<typeof WorkOrderInstanceProperty>[]> {
    return this.read(
      `SELECT property.* FROM WorkOrderInstanceProperty property
       JOIN ItemTemplate template ON template.id = property.itemTemplateId
       WHERE property.listInstanceId = ? AND property.completionTime IS NULL
         AND template.type NOT IN (${ItemType.Subtitle}, ${ItemType.Text})`,
      [workOrderInstanceId],
    );
  }
}
