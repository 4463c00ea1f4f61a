import { getId } from "../../../core/globalId";
import { logLists } from "../../../core/logging";
import { dbManager } from "../../../database";
import {
  FETCHING_ITEMS_ERROR,
  MISSING_ITEM_DATA,
  MISSING_ITEM_DATA_LOG_FAILED,
} from "../../../listEngine/logEvents";

const listInstanceQuery = "SELECT * FROM ListInstance WHERE ListInstance.id = ?";
const itemResultsQuery = `SELECT ItemResult.* FROM ListInstance
JOIN ItemResult ON ListInstance.id = ItemResult.listInstanceId
WHERE ListInstance.id = ?`;
const listTemplateQuery = `SELECT ListTemplate.* FROM ListInstance
JOIN ListTemplate ON ListInstance.listId = ListTemplate.id
WHERE ListInstance.id = ?`;
const itemTemplatesQuery = `SELECT ItemTemplate.* FROM ListTemplateHasItemTemplate
JOIN ItemTemplate ON ListTemplateHasItemTemplate.parentItemTemplateId = ItemTemplate.id
WHERE ListTemplateHasItemTemplate.listTemplateId = ?`;

export const missingTemplateDataMessage = "NO LIST TEMPLATE FOUND, CANNOT QUERY ITEM TEMPLATES";

interface Identified {
  readonly id: string;
}

/** Writes all that is stored about a list with missing items, since nobody can look into the device. Never rejects. */
export const logMissingItems = async (
  listInstance: Identified,
  itemResults: readonly (Identified | null | undefined)[],
): Promise<void> => {
  logLists(FETCHING_ITEMS_ERROR, {
    listInstanceId: listInstance.id,
    itemResults: itemResults.map((item) => item?.id ?? null),
  });
  try {
    const id = getId(listInstance.id) ?? null;
    const listInstanceData = await dbManager.runReadQuery(listInstanceQuery, [id]);
    const itemResultsData = await dbManager.runReadQuery(itemResultsQuery, [id]);
    const listTemplateData = await dbManager.runReadQuery(listTemplateQuery, [id]);
    const [template] = listTemplateData;
    const itemTemplatesData = template
      ? await dbManager.runReadQuery(itemTemplatesQuery, [template.id ?? null])
      : missingTemplateDataMessage;
    logLists(MISSING_ITEM_DATA, {
      listInstanceData: JSON.stringify(listInstanceData),
      itemResultsData: JSON.stringify(itemResultsData),
      listTemplateData: JSON.stringify(listTemplateData),
      itemTemplatesData: JSON.stringify(itemTemplatesData),
    });
  } catch (error) {
    const { message, stack } = error instanceof Error ? error : new Error(String(error));
    logLists(MISSING_ITEM_DATA_LOG_FAILED, { "%error": message, stack: JSON.stringify(stack) });
  }
};
