import { toGlobalId } from "../../core/globalId";
import { FilterType } from "../../database/entities/itemTemplates";
import { currentSubListSql, isMarkedNASql } from "../../listEngine/counts/itemFacts";
import {
  children,
  column,
  common,
  expression,
  flag,
  linked,
  type Read,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, type Sql, sql } from "../execution/sql";
import { isClosedTo } from "../fields/permissions";
import { localizedTexts } from "./localization";
import { notesOn } from "./notes";

/** Some rows have an empty text in a number column, which SQLite keeps. It stands for no answer. */
const numberOrNothing: Read = (value) => (value === "" ? null : value);

/** The rows that an answer has chosen. Several stand in rows of their own, a single one in the answer itself. */
const chosenRows = related(
  (result, chosen) => sql`${chosen}.id IN (
    SELECT resultId FROM ItemResultValue WHERE itemResultId = ${result}.id AND active = 1 UNION SELECT ${result}.resultId)`,
);
const earlierChosenRows = related(
  (audit, chosen) => sql`${chosen}.id IN (
    SELECT resultId FROM ItemAuditValue WHERE itemAuditId = ${audit}.id AND active = 1 UNION SELECT ${audit}.resultId)`,
);

/** Whoever may open the list may see its items. */
export const isItemVisibleTo = (item: Sql, personId: string | null): Sql =>
  sql`NOT ${isClosedTo(sql`${item}.listInstanceId`, personId)}`;

export const checklistItemTypes = {
  ItemResult: {
    table: "ItemResult",
    isVisibleTo: isItemVisibleTo,
    fields: {
      ...common,
      completionTimestamp: column("completionTime"),
      isSwept: flag("swept"),
      isMarkedNA: expression((result) => raw(isMarkedNASql(result.text))),
      resultDouble: column("resultDouble", numberOrNothing),
      resultPerson: reference("resultId"),
      resultItemOption: reference("resultId"),
      resultItemOptions: { ...chosenRows, order: { sortOrder: "ASC" } },
      resultAssets: { ...chosenRows, order: { instanceTitle: "ASC" } },
      resultCompanyFile: related(
        (result, file) => sql`${file}.id = coalesce(${result}.fileResultId, ${result}.resultId)`,
      ),
      resultCompanyFiles: { ...chosenRows, order: { createTime: "ASC" } },
      person: reference("personId"),
      peripheral: linked("ItemResultHasPeripheral", "itemResultId", "peripheralId", "link.active = 1"),
      itemAssignment: reference("assignmentId"),
      itemTemplate: reference("itemTemplateId"),
      listInstance: reference("listInstanceId"),
      itemResultHasItemFlags: children("itemResultId", { where: (link) => sql`${link}.active = 1` }),
      notes: notesOn,
      // Begins at the items that trigger others, since few do.
      conditionalItems: related(
        (result, other) => sql`${other}.id IN (SELECT item.id FROM ItemTemplate trigger
          CROSS JOIN ItemTemplateConditionalDisplay display
            ON display.conditionalItemTemplateParentId = trigger.parentId AND display.active = 1
          CROSS JOIN ItemTemplate shown ON shown.parentId = display.displayItemTemplateParentId
          CROSS JOIN ItemResult item ON item.listInstanceId = ${result}.listInstanceId
            AND item.itemTemplateId = shown.id AND item.active = 1
          WHERE trigger.id = ${result}.itemTemplateId)`,
        { order: { sortOrder: "ASC" } },
      ),
      auditCount: expression(
        (result) =>
          sql`(SELECT count(*) FROM ItemAudit WHERE listInstanceId = ${result}.listInstanceId AND itemTemplateId = ${result}.itemTemplateId)`,
      ),
      itemAudits: related(
        (result, audit) =>
          sql`${audit}.listInstanceId = ${result}.listInstanceId AND ${audit}.itemTemplateId = ${result}.itemTemplateId`,
        { order: { createTime: "DESC" } },
      ),
      subList: related((result, list) => sql`${list}.id = ${raw(currentSubListSql(result.text))}`),
      correctiveActions: linked(
        "ItemResultSubListInstance",
        "itemResultId",
        "listInstanceId",
        "link.ruleActionId IS NOT NULL AND link.active = 1",
        { order: { createTime: "ASC", id: "ASC" }, where: (list) => sql`${list}.active = 1` },
      ),
      previousItemResults: related(
        (
          result,
          other,
        ) => sql`${other}.itemTemplateId = ${result}.itemTemplateId AND ${other}.id <> ${result}.id
          AND ${other}.completionTime IS NOT NULL AND ${other}.active = 1
          AND (${other}.resultDouble IS NOT NULL OR ${other}.resultText IS NOT NULL OR ${other}.resultId IS NOT NULL)`,
        { order: { completionTime: "DESC" } },
      ),
    },
  },
  ItemAudit: {
    table: "ItemAudit",
    isVisibleTo: isItemVisibleTo,
    fields: {
      ...common,
      completionTimestamp: column("completionTime"),
      isMarkedNA: flag("isMarkedNA"),
      resultDouble: column("resultDouble", numberOrNothing),
      resultPerson: reference("resultId"),
      resultItemOption: reference("resultId"),
      resultItemOptions: { ...earlierChosenRows, order: { sortOrder: "ASC" } },
      resultAssets: { ...earlierChosenRows, order: { instanceTitle: "ASC" } },
      resultCompanyFile: reference("resultId"),
      resultCompanyFiles: { ...earlierChosenRows, order: { createTime: "ASC" } },
      peripheral: linked("ItemAuditHasPeripheral", "itemAuditId", "peripheralId", "link.active = 1"),
      person: reference("personId"),
      auditPerson: reference("auditPersonId"),
    },
  },
  ItemTemplate: {
    table: "ItemTemplate",
    fields: {
      ...common,
      // The formulas of other items name this one by its global id.
      parentId: column("parentId", (id) => (id === null ? null : toGlobalId("ItemTemplate", String(id)))),
      localizedTexts,
      isRequired: flag("required"),
      isAutoComplete: expression((item) => sql`${item}.itemTemplateAutoCompleteConditionId IS NOT NULL`),
      isMultiResult: flag("isMultiResult"),
      hasFlags: expression((item) => sql`${item}.itemTemplateFlagConditionSetId IS NOT NULL`),
      companyFile: reference("fileId"),
      labels: related(
        (item, label) => sql`${label}.id IN (SELECT labelId FROM ItemTemplateHasLabel
          WHERE itemTemplateParentId = ${item}.parentId AND active = 1)`,
        { order: { productName: "ASC" }, optional: true },
      ),
      displayFileInline: flag("displayFileInline"),
      displayOptionsInline: flag("displayOptionsInline"),
      filterResultByCurrentUserAccess: flag("filterResultByCurrentUserAccess"),
      filterAssetTemplate: related(
        (item, template) => sql`${template}.id IN (SELECT filterId FROM ItemTemplateHasFilter
          WHERE itemTemplateParentId = ${item}.parentId AND filterType = ${FilterType.AssetTemplate} AND active = 1)`,
        { order: { title: "ASC" }, optional: true },
      ),
      sensorZone: reference("sensorZoneId"),
      minValue: column("minVal"),
      maxValue: column("maxVal"),
      minValue2: column("minVal2"),
      maxValue2: column("maxVal2"),
      minValue3: column("minVal3"),
      maxValue3: column("maxVal3"),
      itemOptionSet: reference("itemOptionSetId"),
      itemScores: children("itemTemplateId", { where: (score) => sql`${score}.active = 1` }),
      itemAssignment: related(
        (item, assignment) =>
          sql`${assignment}.itemTemplateId = ${item}.parentId AND ${assignment}.persist = 1 AND ${assignment}.active = 1`,
        { order: { assignedTime: "DESC" } },
      ),
      conditionalDisplay: related(
        (item, display) =>
          sql`${display}.displayItemTemplateParentId = ${item}.parentId AND ${display}.active = 1`,
      ),
      rules: related(
        (item, rule) => sql`${rule}.active = 1 AND ${rule}.id IN (SELECT ruleId FROM RuleHasEntity
          WHERE entityId = ${item}.parentId AND entityType = 0 AND active = 1)`,
      ),
      listTemplate: reference("listId"),
    },
  },
  ItemOption: {
    table: "ItemOption",
    fields: {
      ...common,
      parentId: column("parentId", (id) => (id === null ? null : toGlobalId("ItemOption", String(id)))),
      currentVersion: related((option, version) => sql`${version}.parentId = ${option}.parentId`, {
        order: { createTime: "DESC" },
      }),
      localizedValues: localizedTexts,
      itemScore: children("resultId", { order: { active: "DESC", createTime: "DESC" } }),
    },
  },
  ItemOptionSet: {
    table: "ItemOptionSet",
    fields: {
      ...common,
      itemOptions: children("itemOptionSetId", { order: { sortOrder: "ASC" } }),
      canTemplate: column("template"),
    },
  },
  ItemScore: {
    table: "ItemScore",
    fields: {
      ...common,
      itemOptionSet: reference("itemOptionSetId"),
      itemOption: reference("resultId"),
      itemTemplate: reference("itemTemplateId"),
      company: reference("companyId"),
    },
  },
  ItemTemplateConditionalDisplay: {
    table: "ItemTemplateConditionalDisplay",
    fields: {
      conditionalItemTemplate: related(
        (display, item) => sql`${item}.parentId = ${display}.conditionalItemTemplateParentId`,
        { order: { active: "DESC", createTime: "DESC" } },
      ),
      displayItemTemplate: related(
        (display, item) => sql`${item}.parentId = ${display}.displayItemTemplateParentId`,
        { order: { active: "DESC", createTime: "DESC" } },
      ),
    },
  },
  ItemAssignment: {
    table: "ItemAssignment",
    fields: {
      ...common,
      assignedPerson: reference("assignedId"),
      assigner: reference("assignerId"),
      assignedTimestamp: column("assignedTime"),
      shouldPersist: flag("persist"),
    },
  },
  ItemResultHasItemFlag: { table: "ItemResultHasItemFlag", fields: { itemFlag: reference("itemFlagId") } },
  ItemFlag: { table: "ItemFlag", fields: { color: column("textColor"), isActive: column("active") } },
  Rule: {
    table: "Rule",
    fields: {
      isActive: column("active"),
      actions: children("ruleId", { where: (action) => sql`${action}.active = 1` }),
    },
  },
  RuleAction: { table: "RuleAction", fields: { isRequired: flag("required") } },
} satisfies Record<string, TypeMapping>;
