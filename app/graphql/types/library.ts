import { parseGlobalIds } from "../execution/ids";
import {
  activeRows,
  column,
  common,
  linked,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { anyOf, oneOf, type Sql, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

/** A subcategory without links to roles is everybody's. */
export const isSeenBy = (subcategory: Sql, roleIds: readonly string[] | null | undefined): Sql =>
  oneOf(
    sql`${subcategory}.shareAll = 1`,
    roleIds &&
      roleIds.length > 0 &&
      sql`${subcategory}.id IN (
        SELECT informationId FROM InformationSubcategory_Has_Group
        WHERE active = 1 AND groupId IN ${anyOf(parseGlobalIds(roleIds))})`,
  );

export const libraryTypes = {
  InformationCategory: {
    table: "InformationCategory",
    fields: {
      ...common,
      company: reference("companyId"),
      location: reference("locationId"),
      deactivateTimestamp: column("deactivateTime"),
      subcategories: related<Arguments["InformationCategory"]["subcategories"]>(
        (category, subcategory, { args: { filter } }) =>
          sql`${subcategory}.categoryId = ${category}.id AND ${filter?.roleIds ? isSeenBy(subcategory, filter.roleIds) : sql`1`}`,
        { order: { title: "ASC" } },
      ),
    },
  },
  InformationSubcategory: {
    table: "InformationSubcategory",
    rows: activeRows("InformationSubcategory"),
    fields: {
      ...common,
      name: column("title"),
      canShareAll: column("shareAll"),
      company: reference("companyId"),
      location: reference("locationId"),
      informationCategory: reference("categoryId"),
      deactivateTimestamp: column("deactivateTime"),
      files: linked("InformationFile", "informationId", "fileId", "link.active = 1", {
        linkOrder: "sortOrder",
      }),
      roles: linked("InformationSubcategory_Has_Group", "informationId", "groupId", "1", {
        order: { name: "ASC" },
      }),
    },
  },
  ExternalLink: {
    table: "ExternalLinks",
    rows: activeRows("ExternalLinks"),
    fields: { ...common, company: reference("companyId"), location: reference("locationId") },
  },
  SupportArticle: {
    table: "SupportArticle",
    key: ["id", "locale"],
    rawId: true,
    fields: common,
  },
} satisfies Record<string, TypeMapping>;
