import { parseGlobalId } from "../execution/ids";
import { allOf, anyOf, sql } from "../execution/sql";
import { byId, descendingOrderBy, type RootField, rootField, type Sortable } from "./rootField";

interface ItemResultsArgs extends Sortable {
  readonly filter: {
    readonly personId?: string | null;
    readonly itemTemplateId?: string | null;
    readonly completionAfterTimestamp?: number | null;
    readonly completionBeforeTimestamp?: number | null;
  };
}

interface ItemTemplatesArgs extends Sortable {
  readonly filter: { readonly isActive?: boolean | null; readonly itemTypes?: readonly number[] | null };
}

export const checklistItemFields = {
  itemResult: byId,
  itemResults: rootField<ItemResultsArgs>({
    where: (result, { args: { filter } }) =>
      allOf(
        filter.personId && sql`${result}.resultId = ${parseGlobalId(filter.personId)}`,
        filter.itemTemplateId && sql`${result}.itemTemplateId = ${parseGlobalId(filter.itemTemplateId)}`,
        filter.completionAfterTimestamp != null &&
          sql`${result}.completionTime >= ${filter.completionAfterTimestamp}`,
        filter.completionBeforeTimestamp != null &&
          sql`${result}.completionTime <= ${filter.completionBeforeTimestamp}`,
      ),
    order: descendingOrderBy,
  }),
  itemTemplates: rootField<ItemTemplatesArgs>({
    where: (item, { args: { filter } }) =>
      allOf(
        sql`${item}.active = ${filter.isActive === false ? 0 : 1}`,
        filter.itemTypes && sql`${item}.type IN ${anyOf(filter.itemTypes)}`,
      ),
    order: descendingOrderBy,
  }),
} satisfies Record<string, RootField>;
