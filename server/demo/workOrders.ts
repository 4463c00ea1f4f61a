/*
 * Writes the demo's assets and work orders for one place as database rows. writeWorkOrders first
 * writes a template for each kind of asset with the assets of that kind, then the work-order
 * templates with their permissions, and last the orders of the place. The parts find each other
 * through ids that are computed again from titles, names and positions rather than handed around.
 * Renaming a template or moving an item therefore changes the ids on both sides, and both must be
 * derived from the same content.
 */
import { idOf } from "../../app/core/uuid";
import {
  AssetInstance,
  AssetInstanceProperty,
  ItemAudit,
  ItemResultValue,
  ItemType,
  ListPermission,
  ListTemplate,
  ListTemplateHasItemAttribute,
  ListType,
  Note,
  WorkOrderInstance,
  WorkOrderInstanceHasPropertyAttribute,
  WorkOrderInstanceProperty,
} from "../../app/database/entities";
import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../app/database/entities/lists";
import { NoteLinkType } from "../../app/database/entities/notes";
import type { DemoItem } from "./content/checklists";
import { managers, roles, type RoleName } from "./content/people";
import {
  assets,
  type DemoProperty,
  type DemoWorkOrder,
  type DemoWorkOrderTemplate,
  workOrders,
  workOrderTemplates,
} from "./content/workOrders";
import {
  companyId,
  contentGroupId,
  itemIdOf,
  locationIdOf,
  optionIdOf,
  personIdOf,
  roleIdOf,
  templateIdOf,
  type Times,
  writeItems,
} from "./location";
import type { Writer } from "./rows";

const DAY = 86_400;
const HOUR = 3600;

const assetItems: readonly DemoItem[] = [
  { type: ItemType.ShortEntry, text: "Serial number", required: true },
  { type: ItemType.ShortEntry, text: "Serviced by", required: false },
];
/**
 * The kind is not part of the id, so names must be unique within a place, across kinds too. Orders
 * that mention an asset know just its name and compute this id again.
 */
const assetIdOf = (place: string, name: string) => idOf("asset", place, name);

export function writeWorkOrders(write: Writer, place: string, now: number): void {
  const times = { createTime: now, updateTime: now };
  for (const { kind, ...more } of assets) {
    writeTemplate(write, { title: kind, items: assetItems }, { listType: ListType.Asset }, times);
    for (const name of more.names) writeAsset(write, place, kind, name, more.servicedBy, times);
  }
  for (const template of workOrderTemplates) {
    writeTemplate(
      write,
      template,
      {
        listType: ListType.WorkOrder,
        referenceName: template.referenceName,
        allowListInstanceManualEmails: 1,
        assignedCanCreate: 1,
        manageCanCreate: 1,
      },
      times,
    );
    writeAccess(write, template, times);
  }
  // Templates are written whatever the place, but only the orders of this place follow.
  for (const order of workOrders) if (order.place === place) writeWorkOrder(write, order, now);
}

function writeTemplate(
  write: Writer,
  template: { readonly title: string; readonly items: readonly DemoItem[] },
  values: Parameters<(typeof ListTemplate)["create"]>[0],
  times: Times,
): void {
  // The caller's values are spread after the defaults, so they can override shareAll or
  // hideComplete.
  write(ListTemplate, {
    id: templateIdOf(template),
    companyId,
    contentGroupId,
    title: template.title,
    shareAll: 1,
    hideComplete: 0,
    ...values,
    ...times,
  });
  writeItems(write, template, times);
}

function writeAccess(write: Writer, template: DemoWorkOrderTemplate, times: Times): void {
  const listId = templateIdOf(template);
  for (const role of Object.keys(roles) as RoleName[])
    write(ListPermission, {
      id: idOf("permission", template.title, role),
      listId,
      groupId: roleIdOf(role),
      permissionType: COMPLETE_PERMISSION,
      companyId,
      ...times,
    });
  // A role in managers gets this row besides the one to complete; the different first word keeps
  // the two ids apart.
  for (const role of managers)
    write(ListPermission, {
      id: idOf("permission to manage", template.title, role),
      listId,
      groupId: roleIdOf(role),
      permissionType: MANAGE_PERMISSION,
      companyId,
      ...times,
    });
  // The position counts all items, also those without an attribute, because itemIdOf identifies an
  // item by its place in the template.
  template.items.forEach(({ attribute }, position) => {
    if (attribute)
      write(ListTemplateHasItemAttribute, {
        listTemplateId: listId,
        itemTemplateParentId: itemIdOf(template, position),
        type: attribute,
      });
  });
}

function writeAsset(
  write: Writer,
  place: string,
  kind: string,
  name: string,
  servicedBy: string,
  times: Times,
): void {
  const id = assetIdOf(place, name);
  const locationId = locationIdOf(place);
  write(AssetInstance, {
    id,
    locationId,
    companyId,
    listId: templateIdOf({ title: kind }),
    instanceTitle: name,
    isTopLevel: 1,
    ...times,
  });
  // The serial number comes from the first six hex digits of the id: for "Walk-in cooler" and an
  // id that begins with 00ff10 it is WA-65296.
  const serial = Number.parseInt(id.slice(0, 6), 16);
  // The order must be that of assetItems, since the index selects the item that each text answers:
  // 0 is the serial number, 1 the service company.
  [`${name.slice(0, 2).toUpperCase()}-${serial}`, servicedBy].forEach((resultText, sortOrder) =>
    write(AssetInstanceProperty, {
      id: idOf("asset property", id, sortOrder),
      locationId,
      listInstanceId: id,
      itemTemplateId: itemIdOf({ title: kind }, sortOrder),
      sortOrder,
      resultText,
      completionTime: times.createTime,
      isDisplayed: 1,
      ...times,
    }),
  );
}

function writeWorkOrder(write: Writer, order: DemoWorkOrder, now: number): void {
  // An unknown template throws before any row of this order is written.
  const template = workOrderTemplates.find(({ title }) => title === order.template);
  if (!template) throw new Error(`There is no work-order template "${order.template}"`);
  const id = idOf("work order", order.place, order.reference, order.title);
  const locationId = locationIdOf(order.place);
  const createTime = now - order.daysAgo * DAY;
  // An order counts as completed two days after it was created, so one created 5 days ago and
  // closed was completed 3 days ago. Null marks an open order, and the rest of the function relies
  // on that.
  const completionTime = order.closedBy ? createTime + 2 * DAY : null;
  const values = new Map(Object.entries(order.values));
  // The deadline counts from now and not from the creation: due in 0 days means six hours from
  // now, and a negative number gives an order that is overdue. The order is its own parent and
  // root.
  write(WorkOrderInstance, {
    id,
    locationId,
    companyId,
    listId: templateIdOf(template),
    instanceTitle: order.title,
    referenceId: String(order.reference),
    displayTime: createTime,
    deadline: order.dueInDays === undefined ? null : now + order.dueInDays * DAY + 6 * HOUR,
    completionTime,
    submitPersonId: order.closedBy ? personIdOf(order.closedBy) : null,
    createPersonId: personIdOf(order.createdBy),
    assignedId: order.assignedTo ? personIdOf(order.assignedTo) : null,
    incompleteCount: completionTime === null ? template.items.length - values.size : 0,
    isTopLevel: 1,
    parentId: id,
    rootListInstanceId: id,
    hideComplete: 0,
    useForScoring: 0,
    createTime,
    updateTime: completionTime ?? createTime,
  });

  template.items.forEach((item, sortOrder) => {
    const propertyId = idOf("work-order property", id, sortOrder);
    const itemTemplateId = itemIdOf(template, sortOrder);
    const value = values.get(item.text);
    // A given value was entered by the creator when the order was created. An item without a value
    // is credited to whoever closed the order, at the completion time, and marked as not
    // applicable below; in an open order it has no person and no time.
    const answeredBy = value === undefined ? order.closedBy : order.createdBy;
    // Texts and subtitles are there to be read, so they get neither a person nor a completion
    // time.
    const isRead = item.type === ItemType.Text || item.type === ItemType.Subtitle;
    const personId = isRead || !answeredBy ? null : personIdOf(answeredBy);
    const property = {
      locationId,
      listInstanceId: id,
      itemTemplateId,
      sortOrder,
      personId,
      saverId: personId,
      completionTime: personId === null ? null : value === undefined ? completionTime : createTime,
    };
    write(WorkOrderInstanceProperty, {
      ...property,
      id: propertyId,
      isDisplayed: 1,
      isMarkedNA: personId !== null && value === undefined ? 1 : 0,
      createTime,
      updateTime: property.completionTime ?? createTime,
      ...singleValue(item, itemTemplateId, value),
    });
    // A list of names becomes one row for each name, as singleValue gives nothing for arrays.
    // Assets are found by place and name, other names as options of this item.
    for (const name of Array.isArray(value) ? (value as readonly string[]) : [])
      write(ItemResultValue, {
        id: idOf("value", propertyId, name),
        itemResultId: propertyId,
        resultId:
          item.type === ItemType.Assets ? assetIdOf(order.place, name) : optionIdOf(itemTemplateId, name),
        active: 1,
        createTime,
        updateTime: createTime,
      });
    if (item.attribute)
      write(WorkOrderInstanceHasPropertyAttribute, {
        id: idOf("property attribute", propertyId),
        listInstanceId: id,
        itemResultId: propertyId,
        type: item.attribute,
        createTime,
        updateTime: createTime,
      });
    // The earlier status becomes a history row dated one hour after the creation, while the
    // property row above holds the present one.
    if (item.attribute === "STATUS" && order.earlierStatus)
      write(ItemAudit, {
        ...property,
        id: idOf("earlier value", propertyId),
        resultId: optionIdOf(itemTemplateId, order.earlierStatus),
        auditPersonId: personId,
        active: 1,
        createTime: createTime + HOUR,
        updateTime: createTime + HOUR,
      });
  });

  // Posts follow each other by an hour in the order given: the first comes one hour after the
  // creation, the third three hours after it.
  order.posts?.forEach(([author, body], at) =>
    write(Note, {
      id: idOf("post", id, at),
      body,
      companyId,
      locationId,
      linkType: NoteLinkType.WorkOrder,
      linkId: id,
      authorId: personIdOf(author),
      active: 1,
      createTime: createTime + (at + 1) * HOUR,
      updateTime: createTime + (at + 1) * HOUR,
    }),
  );
}

function singleValue(
  { type }: DemoProperty,
  itemTemplateId: string,
  value: DemoWorkOrder["values"][string] | undefined,
) {
  // The type of the value is tested before the type of the item, so a number goes to resultDouble
  // whatever the item is, and 0 is kept. Arrays and missing values leave the row without a result.
  if (typeof value === "number") return { resultDouble: value };
  if (typeof value !== "string") return {};
  if (type === ItemType.MultipleChoice) return { resultId: optionIdOf(itemTemplateId, value) };
  if (type === ItemType.Employee) return { resultId: personIdOf(value) };
  return { resultText: value };
}
