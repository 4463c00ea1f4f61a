/*
 * Stores the answer to one property of a work order and returns it in the shape of the schema. The
 * type of the item template decides under which result key the value goes and how it is checked;
 * `saveChange` then writes it, and the reply is built from what that gives back rather than from
 * the input. The resolver is queued, as is the one that closes a work order.
 */
import { GraphQLError } from "graphql";
import { nowInSeconds } from "../../core/time";
import { type Connection, dbManager } from "../../database";
import { ItemType } from "../../database/entities/itemTemplates";
import { type ItemResultChange, saveChange } from "../../listEngine";
import { ERRORS } from "../../listEngine/constants";
import type { UpdateWorkOrderInstancePropertyInput } from "../schema/inputs";
import { getQueuedMutationResolver, type MutationContext, requireId } from "./mutation";
import { checkValue, getResultKeyByType, isNothing, type PropertyKind } from "./propertyValue";

const idOrNull = (id: string | null) => (id === null ? null : { id });

async function saveProperty(
  input: UpdateWorkOrderInstancePropertyInput,
  context: MutationContext,
  connection: Connection,
) {
  const id = requireId("WorkOrderInstanceProperty", input.id);
  // The inner join also gives no row when the property is there but its template is not, and both
  // cases count as a work order that is gone.
  const [property] = await dbManager.runReadQuery<PropertyKind>(
    `SELECT template.type, template.isMultiResult FROM WorkOrderInstanceProperty property
      JOIN ItemTemplate template ON template.id = property.itemTemplateId WHERE property.id = ?`,
    [id],
  );
  if (!property) throw new GraphQLError(ERRORS.WORK_ORDER_GONE);

  const { property: value, completionTimestamp = nowInSeconds() } = input;
  const key = getResultKeyByType(property, value);
  const isEmpty = isNothing(value);
  if (!isEmpty) checkValue(key, value, property);
  // A cleared answer sends no value key at all and a null completion time, which takes the
  // completion away again.
  const change: ItemResultChange = {
    itemResultId: input.id,
    ...(!isEmpty && { [key]: value }),
    itemCompletionTimestamp: isEmpty ? null : completionTimestamp,
    auditComment: input.auditComment,
  };
  const { data: saved } = await saveChange(change, context, connection, {
    tableName: "WorkOrderInstanceProperty",
  });

  // The same list holds ids of options or people for other item types, so assets are looked up
  // only for an Assets item.
  const assetIds = property.type === ItemType.Assets ? saved.resultIdsFromGlobal : null;
  return {
    workOrderInstanceProperty: {
      id,
      updateTimestamp: saved.updateTime,
      completionTimestamp: saved.completionTime,
      person: saved.person,
      propertyDouble: saved.resultDouble,
      propertyText: saved.resultText,
      propertyPerson: idOrNull(saved.resultIdFromGlobal),
      propertyItemOption: idOrNull(saved.resultIdFromGlobal),
      propertyItemOptions: saved.resultIdsFromGlobal?.map((option) => ({ id: option })) ?? null,
      propertyCompanyFiles: saved.resultCompanyFiles,
      propertyAssets:
        assetIds &&
        (await connection.getRepository("AssetInstance").find({ where: { id: { in: assetIds } } })),
    },
  };
}

export const updateWorkOrderInstanceProperty = getQueuedMutationResolver(saveProperty);
