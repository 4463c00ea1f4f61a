import { parseGlobalId } from "../execution/ids";
import { allOf, anyOf, sql } from "../execution/sql";
import { isItemVisibleTo } from "../types/checklistItems";
import { byId, descendingOrderBy, type RootFields } from "./rootField";

export const checklistItemFields = {
  itemResult: {
    where: (item, asked) => allOf(byId.where(item, asked), isItemVisibleTo(item, asked.context.personId)),
  },
  itemResults: {
    where: (result, { args: { filter }, context }) =>
      allOf(
        filter.personId && sql`${result}.resultId = ${parseGlobalId(filter.personId)}`,
        filter.itemTemplateId && sql`${result}.itemTemplateId = ${parseGlobalId(filter.itemTemplateId)}`,
        filter.completionAfterTimestamp != null &&
          sql`${result}.completionTime >= ${filter.completionAfterTimestamp}`,
        filter.completionBeforeTimestamp != null &&
          sql`${result}.completionTime <= ${filter.completionBeforeTimestamp}`,
        isItemVisibleTo(result, context.personId),
      ),
    order: descendingOrderBy,
  },
  itemTemplates: {
    where: (item, { args: { filter } }) =>
      allOf(
        sql`${item}.active = ${filter.isActive === false ? 0 : 1}`,
        filter.itemTypes && sql`${item}.type IN ${anyOf(filter.itemTypes)}`,
      ),
    order: descendingOrderBy,
  },
} satisfies RootFields;
