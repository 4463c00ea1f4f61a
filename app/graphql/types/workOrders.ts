/*
 * Describes how the GraphQL types for work orders are read from the database: an entry names a
 * table and says for its fields which column, reference or SQL condition supplies them. The
 * helpers above the map build the conditions that several fields share. Templates and their
 * properties lead to instances, whose property rows hold the values, and these lead on to an audit
 * table with the earlier values. Values and history spread the same `valueFields`, so a change
 * there reaches both types.
 */
import { toGlobalId } from "../../core/globalId";
import { COMPLETE_PERMISSION } from "../../database/entities/lists";
import { children, column, common, linked, reference, related, type TypeMapping } from "../execution/mapping";
import { type Sql, sql } from "../execution/sql";
import { notesOn } from "./notes";

/**
 * Tests the row at the far end of a relation. A link row has an `active` of its own, which is why
 * `rolesAssigned` needs both this and `link.active = 1`: an active link to an inactive group is
 * left out, and so is the reverse.
 */
const isActive = (row: Sql) => sql`${row}.active = 1`;

/** Columns that a property's values and their history have in common. */
const valueFields = {
  ...common,
  templateProperty: reference("itemTemplateId"),
  instance: reference("listInstanceId"),
  propertyDouble: column("resultDouble"),
  propertyText: column("resultText"),
  propertyPerson: reference("resultId"),
  propertyItemOption: reference("resultId"),
  completionTimestamp: column("completionTime"),
  person: reference("personId"),
} as const;

/** Stored in `type` of the attribute tables: the properties that say how urgent a work order is and how it stands. */
export type WorkOrderAttribute = "PRIORITY" | "STATUS";

/**
 * The attribute table holds the `parentId` of a property and not its `id`, so the match goes
 * through `parentId` and `active` picks among the rows that share it. If rows 7 and 9 both have
 * parent 5 and only 9 is active, an attribute row with 5 finds row 9.
 */
const templateProperty = (attribute: WorkOrderAttribute) =>
  related(
    (template, property) => sql`${property}.active = 1 AND ${property}.parentId IN (
      SELECT itemTemplateParentId FROM ListTemplateHasItemAttribute
      WHERE listTemplateId = ${template}.id AND type = ${attribute} AND active = 1)`,
    { order: { sortOrder: "ASC" } },
  );

/**
 * Goes from the order to its active attribute rows, from there through `itemResultId` to the
 * property row, and takes that row's `resultId` as the id of the option. A property without an
 * answer has a null `resultId`, which matches no id, so no option is found. In the SQL,
 * `attribute` is the alias of the table, while the interpolated one is the parameter with the
 * wanted type.
 */
const chosenOption = (attribute: WorkOrderAttribute) =>
  related(
    (order, option) => sql`${option}.id IN (
      SELECT property.resultId FROM WorkOrderInstanceHasPropertyAttribute attribute
      JOIN WorkOrderInstanceProperty property ON property.id = attribute.itemResultId
      WHERE attribute.listInstanceId = ${order}.id AND attribute.type = ${attribute} AND attribute.active = 1)`,
  );

/**
 * One definition serves files, options and assets, since it names only the link table and its two
 * columns. `linkOrder` sorts by the creation of the link, not of the thing it points to.
 */
const chosen = linked("ItemResultValue", "itemResultId", "resultId", "link.active = 1", {
  linkOrder: "createTime",
});
/**
 * The condition `1` is true for every row: unlike `chosen`, the history doesn't filter its links
 * by `active`.
 */
const chosenBefore = linked("ItemAuditValue", "itemAuditId", "resultId", "1", { linkOrder: "createTime" });

/**
 * Two orders matter here: `currentTemplateProperty` collects all rows with the same `parentId` as
 * the property's own template row and puts the newest first, and the history is sorted likewise. A
 * history row belongs to a property when both the instance and the template property agree, as it
 * isn't joined by the property's id. `parentId` goes out as a global id, so 12 becomes
 * `toGlobalId("WorkOrderTemplateProperty", "12")`, while null stays null.
 */
export const workOrderTypes = {
  WorkOrderTemplate: {
    table: "ListTemplate",
    fields: {
      ...common,
      name: column("title"),
      location: reference("locationId"),
      contentGroup: reference("contentGroupId"),
      allowManualEmails: column("allowListInstanceManualEmails"),
      properties: related(
        (template, property) => sql`${property}.active = 1 AND ${property}.parentId IN (
          SELECT parentItemTemplateId FROM ListTemplateHasItemTemplate WHERE listTemplateId = ${template}.id)`,
        { order: { sortOrder: "ASC" } },
      ),
      rolesAssigned: linked(
        "ListPermission",
        "listId",
        "groupId",
        `link.active = 1 AND link.permissionType = ${COMPLETE_PERMISSION}`,
        { order: { name: "ASC" }, where: isActive },
      ),
      priorityTemplateProperty: templateProperty("PRIORITY"),
      statusTemplateProperty: templateProperty("STATUS"),
    },
  },
  WorkOrderTemplateProperty: {
    table: "ItemTemplate",
    fields: {
      ...common,
      parentId: column("parentId", (id) =>
        id === null ? null : toGlobalId("WorkOrderTemplateProperty", String(id)),
      ),
      parentTemplateProperty: reference("parentId"),
      isRequired: column("required"),
      name: column("text"),
      optionSet: reference("itemOptionSetId"),
      shouldDisplayOptionsInline: column("displayOptionsInline"),
    },
  },
  WorkOrderInstance: {
    table: "WorkOrderInstance",
    fields: {
      ...common,
      name: column("instanceTitle"),
      deadlineTimestamp: column("deadline"),
      expireTimestamp: column("expireTime"),
      displayTimestamp: column("displayTime"),
      completionTimestamp: column("completionTime"),
      startTimestamp: column("startTime"),
      assignedPerson: reference("assignedId"),
      createPerson: reference("createPersonId"),
      template: reference("listId"),
      location: reference("locationId"),
      contentGroup: reference("contentGroupId"),
      notes: children("linkId", { order: { createTime: "DESC" }, where: isActive }),
      priority: chosenOption("PRIORITY"),
      status: chosenOption("STATUS"),
      instanceProperties: children("listInstanceId", { order: { sortOrder: "ASC" }, where: isActive }),
    },
  },
  WorkOrderInstanceProperty: {
    table: "WorkOrderInstanceProperty",
    fields: {
      ...valueFields,
      currentTemplateProperty: related(
        (property, version) =>
          sql`${version}.parentId = (SELECT parentId FROM ItemTemplate WHERE id = ${property}.itemTemplateId)`,
        { order: { createTime: "DESC" } },
      ),
      notes: notesOn,
      propertyCompanyFiles: chosen,
      propertyItemOptions: chosen,
      propertyAssets: chosen,
      instancePropertyHistory: related(
        (property, earlier) => sql`${earlier}.listInstanceId = ${property}.listInstanceId
          AND ${earlier}.itemTemplateId = ${property}.itemTemplateId`,
        { order: { createTime: "DESC" } },
      ),
    },
  },
  WorkOrderInstancePropertyHistory: {
    table: "ItemAudit",
    fields: {
      ...valueFields,
      auditPerson: reference("auditPersonId"),
      propertyCompanyFiles: chosenBefore,
      propertyItemOptions: chosenBefore,
      propertyAssets: chosenBefore,
    },
  },
} satisfies Record<string, TypeMapping>;
