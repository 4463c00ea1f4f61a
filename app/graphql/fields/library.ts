/*
 * Says which categories, folders, files and help pages the root fields give, and in what order.
 * Each where gets the SQL name of its row and the arguments of the query, and returns one
 * condition. Parts of a filter that aren't given are falsy and drop out of allOf.
 */
import { parseGlobalId } from "../execution/ids";
import { allOf, anyOf, contains, oneOf, raw, type Sql, sql } from "../execution/sql";
import { isSeenBy } from "../types/library";
import { byId, type RootFields } from "./rootField";

/** Whether a name has every word of a search, in any order. */
const isNamed = (name: Sql, search: string): Sql =>
  allOf(...search.split(/\s+/).map((word) => contains(name, word)));

/**
 * One name must hold all the words by itself: "safety nut" doesn't find a folder in "safety" with
 * the document "Nut list". The name of the category counts only if the folder has an active
 * document, as both are looked up from the link.
 */
const matches = (subcategory: Sql, search: string): Sql =>
  oneOf(
    isNamed(sql`${subcategory}.title`, search),
    sql`EXISTS (SELECT 1 FROM InformationFile link JOIN File document ON document.id = link.fileId
      LEFT JOIN InformationCategory category ON category.id = ${subcategory}.categoryId
      WHERE link.informationId = ${subcategory}.id AND link.active = 1 AND document.active = 1
        AND ${oneOf(isNamed(raw("category.name"), search), isNamed(raw("document.name"), search))})`,
  );

export const libraryFields = {
  companyFile: byId,
  informationCategories: {
    where: (category, { args: { filter } }) =>
      sql`${category}.active = 1 AND EXISTS (SELECT 1 FROM InformationSubcategory subcategory
        WHERE subcategory.categoryId = ${category}.id AND ${isSeenBy(raw("subcategory"), filter?.roleIds)})`,
    order: { name: "ASC" },
  },
  informationSubcategories: {
    // When isShareAll is given it takes the place of the role check, so roleIds has no effect
    // then. A null counts as not given.
    where: (subcategory, { args: { filter } }) =>
      allOf(
        filter?.informationCategoryId &&
          sql`${subcategory}.categoryId = ${parseGlobalId(filter.informationCategoryId)}`,
        filter?.isShareAll == null
          ? isSeenBy(subcategory, filter?.roleIds)
          : sql`${subcategory}.shareAll = ${Number(filter.isShareAll)}`,
        filter?.search && matches(subcategory, filter.search),
      ),
    order: { title: "ASC" },
  },
  informationSubcategory: byId,
  externalLinks: { order: { name: "ASC" } },
  supportArticles: {
    // The commas make whole tags match: ",printers," doesn't contain ",printer,".
    where: (article, { args: { filter } }) =>
      allOf(
        filter?.supportArticleIds && sql`${article}.id IN ${anyOf(filter.supportArticleIds)}`,
        ...(filter?.tags ?? []).map((tag) => contains(sql`',' || ${article}.tags || ','`, `,${tag},`)),
      ),
  },
} satisfies RootFields;
