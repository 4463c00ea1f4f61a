import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../database/entities/lists";
import {
  children,
  column,
  common,
  expression,
  flag,
  linked,
  onServer,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { sql } from "../execution/sql";
import { expiryOf } from "../fields/listInstancesFilter";
import { localizedTexts } from "./localization";
import { notesOn } from "./notes";

const activeChildren = (childKey: string, order: Record<string, "ASC">) =>
  children(childKey, { order, where: (child) => sql`${child}.active = 1` });

export const listTypes = {
  ListFolder: {
    table: "ListFolder",
    fields: {
      ...common,
      parentListFolder: reference("parentId"),
      listFolders: activeChildren("parentId", { name: "ASC" }),
      listTemplates: activeChildren("listFolderId", { title: "ASC" }),
    },
  },
  ListTemplate: {
    table: "ListTemplate",
    fields: {
      ...common,
      localizedTitles: localizedTexts,
      canShareAll: flag("shareAll"),
      shouldHideComplete: flag("hideComplete"),
      shouldUseForScoring: flag("useForScoring"),
      assignedCanSeeScore: flag("assignedCanSeeScore"),
      manageCanSeeScore: flag("manageCanSeeScore"),
      onCompletionAdHocPromptDueDuration: column("promptAdhocOnCompletionTimeToComplete"),
      onCompletionAdHocPromptDueDurationInterval: column("promptAdhocOnCompletionTimeToCompleteScale"),
      defaultAdHocDueDuration: column("unscheduledTimeToComplete"),
      defaultAdHocDueDurationInterval: column("unscheduledTimeToCompleteScale"),
      defaultAdHocExpirationDuration: column("unscheduledTimeToExpire"),
      defaultAdHocExpirationDurationInterval: column("unscheduledTimeToExpireScale"),
      listFolder: reference("listFolderId"),
      itemTemplates: activeChildren("listId", { sortOrder: "ASC" }),
      rolesAssigned: linked(
        "ListPermission",
        "listId",
        "groupId",
        `link.active = 1 AND link.permissionType = ${COMPLETE_PERMISSION}`,
        { order: { name: "ASC" }, where: (role) => sql`${role}.active = 1` },
      ),
      listPermissions: children("listId", { where: (permission) => sql`${permission}.active = 1` }),
      notifications: children("listTemplateId", { where: (notification) => sql`${notification}.active = 1` }),
      listInstanceCount: onServer,
      listSchedules: onServer,
    },
  },
  ListPermission: {
    table: "ListPermission",
    fields: {
      ...common,
      isActive: flag("active"),
      company: reference("companyId"),
      role: reference("groupId"),
      listTemplate: reference("listId"),
      hasPermissionComplete: column("permissionType", (type) => type === COMPLETE_PERMISSION),
      hasPermissionManage: column("permissionType", (type) => type === MANAGE_PERMISSION),
      publisherCompany: reference("publisherCompanyId"),
      publisherUpdateTimestamp: column("publisherUpdateTime"),
    },
  },
  ListInstance: {
    table: "ListInstance",
    fields: {
      ...common,
      name: expression(
        (list) =>
          sql`coalesce(nullif(${list}.instanceTitle, ''), (SELECT title FROM ListTemplate WHERE id = ${list}.listId))`,
      ),
      title: column("instanceTitle"),
      completionTimestamp: column("completionTime"),
      deadlineTimestamp: column("deadline"),
      displayTimestamp: column("displayTime"),
      expireTimestamp: expression(expiryOf),
      startTimestamp: column("startTime"),
      isTopLevel: flag("isTopLevel"),
      shouldHideComplete: flag("hideComplete"),
      shouldUseForScoring: flag("useForScoring"),
      wasDeletedByServer: flag("serverDeleted"),
      notes: notesOn,
      assignedPerson: reference("assignedId"),
      createPerson: reference("createPersonId"),
      submitPerson: reference("submitPersonId"),
      listTemplate: reference("listId"),
      location: reference("locationId"),
      itemResults: activeChildren("listInstanceId", { sortOrder: "ASC" }),
      sourceItemResult: related(
        (list, result) => sql`${result}.id IN (SELECT itemResultId FROM ItemResultSubListInstance
          WHERE listInstanceId = ${list}.id AND active = 1)`,
      ),
      ruleAction: related(
        (list, action) => sql`${action}.id IN (SELECT ruleActionId FROM ItemResultSubListInstance
          WHERE listInstanceId = ${list}.id AND active = 1)`,
      ),
      correctiveActions: related(
        (list, action) => sql`${action}.active = 1 AND ${action}.id IN (SELECT link.listInstanceId
          FROM ItemResult result JOIN ItemResultSubListInstance link ON link.itemResultId = result.id
          WHERE result.listInstanceId = ${list}.id AND link.ruleActionId IS NOT NULL AND link.active = 1)`,
        { order: { createTime: "ASC" } },
      ),
      // Earlier attempts at the same list, which are no longer among the lists of the day but can be looked at.
      versions: related(
        (list, attempt) => sql`${attempt}.id IN (SELECT other.listInstanceId
          FROM ItemResultSubListInstance link JOIN ItemResultSubListInstance other
            ON other.itemResultId = link.itemResultId AND other.ruleActionId IS link.ruleActionId
          WHERE link.listInstanceId = ${list}.id AND other.active = 1
          UNION SELECT coalesce(${list}.parentId, ${list}.id)
          UNION SELECT id FROM ListInstance WHERE parentId = coalesce(${list}.parentId, ${list}.id))`,
        { order: { createTime: "ASC" } },
      ),
      stats: onServer,
      listInstanceItemCounts: related((list, counts) => sql`${counts}.id = ${list}.id`),
      workflowInstance: reference("workflowInstanceId"),
      workflowStateInstance: reference("workflowStateInstanceId"),
    },
  },
  ListInstanceCorrectiveAction: {
    table: "ListInstanceCorrectiveAction",
    fields: { itemResult: reference("itemResultId") },
  },
  AssetInstance: {
    table: "AssetInstance",
    fields: {
      ...common,
      name: column("instanceTitle"),
      template: reference("listId"),
      location: reference("locationId"),
      contentGroup: reference("contentGroupId"),
    },
  },
  AssetTemplate: {
    table: "ListTemplate",
    fields: {
      ...common,
      name: column("title"),
      location: reference("locationId"),
      contentGroup: reference("contentGroupId"),
    },
  },
} satisfies Record<string, TypeMapping>;
