/*
 * Writes the base data of a demo location: company, settings, devices, people, roles, and the
 * checklists with their items, options and permissions. writeLocation is the entry point and hands
 * one pair of timestamps down to the other writers. Checklists are written recursively, since an
 * item can hold a list whose items are written in the same way. Ids are computed from names,
 * titles and positions by the exported helpers, so rows can refer to each other before either is
 * written, and other modules reach the same ids without a query.
 */
import { toGlobalId } from "../../app/core/globalId";
import { idOf } from "../../app/core/uuid";
import {
  AdHocItemTemplate,
  Company,
  CompanyGlobalSettings,
  ContentGroup,
  Device,
  FeatureToggle,
  Group,
  ItemOption,
  ItemOptionSet,
  ItemTemplate,
  ItemType,
  ListFolder,
  ListPermission,
  ListTemplate,
  ListTemplateHasItemTemplate,
  ListType,
  Location,
  Person,
  PersonHasGroup,
} from "../../app/database/entities";
import { PersonContactInfoVisibility } from "../../app/database/entities/company";
import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../app/database/entities/lists";
import { enums } from "../../app/graphql/types/enums";
import {
  checklists,
  type DemoChecklist,
  type DemoItem,
  folders,
  type ItemsOfList,
} from "./content/checklists";
import { faces } from "./content/faces";
import { managers, people, type RoleName, roles } from "./content/people";
import { accounts, company, otherDevices, type Place, sensorZoneIdOf } from "./content/places";
import type { Writer } from "./rows";
import { writeTranslation } from "./translations";

/**
 * These ids are functions of the content's wording. Renaming something in the content therefore
 * gives it a new id, and rows stored under the old one no longer match.
 */
export const companyId = idOf("company", company.name);
export const contentGroupId = idOf("content group", company.name);
export const locationIdOf = (place: string) => idOf("location", place);
export const personIdOf = (name: string) => idOf("person", name);
export const accountIdOf = (name: string) => idOf("account", name);
export const faceIdOf = (name: string) => idOf("face", name);
/**
 * The title is the whole identity of a list, for inner lists as well, so titles must be unique
 * across both kinds.
 */
export const templateIdOf = ({ title }: Pick<DemoChecklist, "title">) => idOf("checklist", title);
/**
 * The position is part of the id. Inserting or moving an item changes the ids of the items behind
 * it, and with them the ids of their options and flag conditions, so answers stored earlier would
 * point to other items.
 */
export const itemIdOf = (checklist: Pick<DemoChecklist, "title">, position: number) =>
  idOf("item", checklist.title, position);
export const flagConditionsIdOf = (itemId: string) => idOf("flag conditions", itemId);
/**
 * Values have to differ within one item, while different items may use the same value, because the
 * item's id is part of the key.
 */
export const optionIdOf = (itemId: string, value: string) => idOf("option", itemId, value);

export const roleIdOf = (role: RoleName) => idOf("role", role);
const folderIdOf = (folder: string) => idOf("folder", folder);

/** Writes the data that a location has from its first day on. `now` is in seconds. */
export function writeLocation(write: Writer, place: Place, now: number): void {
  const locationId = locationIdOf(place.name);
  const times = { createTime: now, updateTime: now };
  // The zone of the machine that runs the server, used for both the location and the company
  // settings so that the two agree.
  const timezone = Intl.DateTimeFormat().resolvedOptions().timeZone;

  write(Company, { id: companyId, ...company, ...times });
  write(ContentGroup, { id: contentGroupId, name: company.name, companyId, active: 1, ...times });
  write(Location, {
    id: locationId,
    companyId,
    contentGroupId,
    name: place.name,
    streetAddress: place.streetAddress,
    city: company.city,
    state: company.state,
    zip: company.zip,
    phoneNumber: place.phoneNumber,
    timezone,
    autoGenerateLists: 1,
    ...times,
  });
  write(CompanyGlobalSettings, {
    id: idOf("settings", company.name),
    companyId,
    timezone,
    dayStartHour: 4,
    dayEndHour: 4,
    weekStartsOn: 1,
    employeeTimeout: 30,
    pinLength: 4,
    temperatureUnit: "F",
    primaryLanguageId: "en",
    allowManualPunches: 1,
    maxShiftSeconds: 14 * 3600,
    punchWindow: 15 * 60,
    flagOutsideWindow: 1,
    allowUnpaidBreaks: 1,
    defaultBreakLength: 30,
    payPeriod: "biweekly",
    payPeriodData: JSON.stringify({ next: "2026-01-05" }),
    daysBeforeTimeOff: 14,
    showPersonContactInfo: PersonContactInfoVisibility.LOCATION_INFO,
    labelsPrintConfirmation: 1,
    labelsPrintConfirmationQuantity: 50,
    deviceAccessLists: 1,
    deviceAccessInformationLibrary: 1,
    active: 1,
    ...times,
  });
  for (const uniqueId of ["OUT_OF_ORDER", "MOBILE_DISABLE_LIVE_SYNC", "MOBILE_DISABLE_LIST_FOLDERS"])
    write(FeatureToggle, { uniqueId, activated: 0 });
  for (const uniqueId of [
    "EXTERNAL_LINKS",
    "POINTS_REPORT",
    "SENSORS_SHOW_BATTERY_GRAPH_MOBILE",
    "SHOW_SANITIZATION_DASHBOARD",
    "TIME_TEMPERATURE",
    "WORK_ORDERS",
  ])
    write(FeatureToggle, { uniqueId, activated: 1 });
  // The place's name is part of both ids, so devices of the same name in two places stay distinct.
  for (const name of otherDevices)
    write(Device, {
      id: idOf("device", place.name, name),
      physicalDeviceId: idOf("tablet", place.name, name),
      name,
      locationId,
      companyId,
      ...times,
    });

  writePeople(write, place, times);
  for (const name of folders) write(ListFolder, { id: folderIdOf(name), name, ...times });
  // Works on copies, because the checklists are shared by all places and must not keep the sensor
  // zone of one of them.
  for (const checklist of checklists)
    writeChecklist(write, { ...checklist, items: checklist.items.map(connectSensor(place.name)) }, times);
}

/** Connects an item with the place's own sensor, since all places share their checklists. */
const connectSensor =
  (place: string) =>
  (item: DemoItem): DemoItem =>
    item.sensor === undefined
      ? item
      : {
          ...item,
          template: { ...item.template, sensorEnabled: 1, sensorZoneId: sensorZoneIdOf(place, item.sensor) },
        };

/**
 * Rows spread these in last, so the creation and update times of one run are the same throughout.
 */
export interface Times {
  readonly createTime: number;
  readonly updateTime: number;
}

function writePeople(write: Writer, place: Place, times: Times): void {
  // The keys of `roles` are the role names, which Object.entries widens to string, hence the cast.
  // The rights are spread in as columns of the group.
  for (const [name, rights] of Object.entries(roles))
    write(Group, { id: roleIdOf(name as RoleName), name, ...rights, ...times });
  for (const person of people) {
    // Only the first word is the first name: "A B C" gives "A" and "B C". A single word leaves the
    // last name empty.
    const [firstName = "", ...rest] = person.name.split(" ");
    const personId = personIdOf(person.name);
    const { language = "en" } = person;
    // Accounts are matched by the person's full name, so the spelling has to be the same in both
    // contents. Without a match, userId stays null.
    const hasAccount = Object.values(accounts).some((account) => account.person === person.name);
    write(Person, {
      id: personId,
      companyId,
      firstName,
      lastName: rest.join(" "),
      pin: person.pin,
      language,
      preferredLanguage: language,
      adminAccess: person.isCompanyAdmin ? 1 : 0,
      orgName: person.organisation ?? null,
      photoId: person.name in faces ? faceIdOf(person.name) : null,
      userId: hasAccount ? accountIdOf(person.name) : null,
      ...times,
    });
    // Roles given for this place replace the usual ones and aren't added to them. An empty array
    // there means no membership at all, as `??` falls back only when there is no entry.
    for (const role of person.rolesElsewhere?.[place.name] ?? person.roles)
      write(PersonHasGroup, {
        id: idOf("membership", person.name, role),
        personId,
        groupId: roleIdOf(role),
        locationId: locationIdOf(place.name),
        ...times,
      });
  }
}

/**
 * One item with scores is enough to make the whole list scored. Lists inside items aren't looked
 * at, and a list without items is not scored.
 */
export const isScored = ({ items }: ItemsOfList): boolean => items.some(({ scores }) => scores !== undefined);

export function writeChecklist(write: Writer, checklist: DemoChecklist, times: Times): void {
  const listId = templateIdOf(checklist);
  const isNeverDue = checklist.schedule.every === "time it is needed";
  // The translation is written while this row is being put together, so whatever writeTranslation
  // writes comes before the template that refers to it. As with library folders, having no `roles`
  // means shared with everyone, while an empty array doesn't.
  write(ListTemplate, {
    id: listId,
    companyId,
    contentGroupId,
    title: checklist.title,
    listType: checklist.listType ?? ListType.Task,
    listFolderId: folderIdOf(checklist.folder),
    shareAll: checklist.roles ? 0 : 1,
    anytime: isNeverDue ? 1 : 0,
    assignedCanCreate: 1,
    manageCanCreate: 1,
    hideComplete: checklist.submitsItems ? 1 : 0,
    useForScoring: isScored(checklist) ? 1 : 0,
    manageCanSeeScore: 1,
    localizationSetId: writeTranslation(write, checklist, checklist.title, times),
    isIndividual: 0,
    adHoc: 0,
    sortOrder: checklists.indexOf(checklist),
    unscheduledTimeToComplete: 2,
    unscheduledTimeToCompleteScale: "Hours",
    ...times,
  });
  writePermissions(write, checklist, times);
  writeItems(write, checklist, times);
}

function writePermissions(write: Writer, list: Pick<DemoChecklist, "title" | "roles">, times: Times): void {
  // Managers get their permission on every list that passes through here, whether or not it names
  // roles. A role that is in both groups gets two rows, which the permission type in the id keeps
  // apart.
  const permissions = [
    ...(list.roles ?? []).map((role) => [role, COMPLETE_PERMISSION] as const),
    ...managers.map((role) => [role, MANAGE_PERMISSION] as const),
  ];
  for (const [role, permissionType] of permissions)
    write(ListPermission, {
      id: idOf("permission", list.title, role, permissionType),
      listId: templateIdOf(list),
      groupId: roleIdOf(role),
      permissionType,
      companyId,
      ...times,
    });
}

/** A list that only other lists lead to. */
export function writeInnerList(write: Writer, list: ItemsOfList, times: Times): void {
  // Has no folder, schedule or sort order of its own, because it is reached through the item that
  // holds it. Its permissions are left to the caller.
  write(ListTemplate, {
    id: templateIdOf(list),
    companyId,
    contentGroupId,
    title: list.title,
    listType: ListType.Task,
    shareAll: 1,
    hideComplete: 0,
    useForScoring: 0,
    localizationSetId: writeTranslation(write, list, list.title, times),
    ...times,
  });
  // Closes the recursion with writeItems, so lists can be nested to any depth. A list must not
  // contain itself, or this would never end.
  writeItems(write, list, times);
}

/** Puts the items' ids in place of their texts. */
const writeFormula = ({ formula = "" }: DemoItem, list: ItemsOfList): string =>
  formula.replace(/\{(.+?)\}/g, (_, text: string) => {
    // The braces must hold the exact text of an item in the same list. If item 0 is "Count",
    // "{Count} * 2" becomes the global id of item 0 in braces, followed by " * 2". When texts
    // repeat, the first item is taken.
    const position = list.items.findIndex((item) => item.text === text);
    return `{${toGlobalId("ItemTemplate", itemIdOf(list, position))}}`;
  });

/** Gives the id of the item's set of options, if it has any. */
function writeOptions(write: Writer, list: ItemsOfList, position: number, times: Times): string | null {
  const options = list.items[position]?.options;
  // Null leaves the item without a set. An empty array passes this check and gives a set without
  // options.
  if (!options) return null;
  const itemId = itemIdOf(list, position);
  const itemOptionSetId = idOf("options", itemId);
  // A set is its own parent, and so are the options below and the items in writeItem.
  write(ItemOptionSet, { id: itemOptionSetId, parentId: itemOptionSetId, companyId, active: 1, ...times });
  options.forEach((value, sortOrder) => {
    // Built from the item and the value, so an answer can find its option by its text alone.
    const id = optionIdOf(itemId, value);
    const localizationSetId = writeTranslation(write, list, value, times);
    write(ItemOption, { id, parentId: id, itemOptionSetId, value, localizationSetId, sortOrder, ...times });
  });
  return itemOptionSetId;
}

export function writeItems(write: Writer, list: ItemsOfList, times: Times): void {
  const listId = templateIdOf(list);
  list.items.forEach((item, position) => {
    const id = itemIdOf(list, position);
    // A formula may name items further down the list: their ids follow from their positions, so
    // their rows needn't exist yet.
    const resultFormula = item.formula ? writeFormula(item, list) : null;
    const localizationSetId = writeTranslation(write, list, item.text, times);
    const itemOptionSetId = writeOptions(write, list, position, times);
    const more = { resultFormula, localizationSetId, itemOptionSetId };
    writeItem(write, item, { id, listId, sortOrder: position, ...more }, times);
    // The inner template is written before its permissions. The item's own row, written just
    // above, already refers to it by the id derived from its title.
    if (item.subList) {
      writeInnerList(write, item.subList, times);
      writePermissions(write, item.subList, times);
    }
    write(ListTemplateHasItemTemplate, { listTemplateId: listId, parentItemTemplateId: id });
    write(AdHocItemTemplate, {
      itemTemplateId: id,
      listTemplateId: listId,
      sortOrder: position,
      active: 1,
      ...times,
    });
  });
}

/**
 * `place` is where the item stands in its list, together with the ids worked out beforehand. It is
 * not a location.
 */
function writeItem(
  write: Writer,
  item: DemoItem,
  place: {
    readonly id: string;
    readonly listId: string;
    readonly sortOrder: number;
    readonly resultFormula: string | null;
    readonly localizationSetId: string | null;
    readonly itemOptionSetId: string | null;
  },
  times: Times,
): void {
  const isMeasured = item.type === ItemType.Measurement;
  // The order of the spreads matters. `item.template` comes after the derived columns and can
  // override them, which is also how the sensor columns set by connectSensor get into the row. The
  // times come last, so a template can't change them. Limits use `??`, so a minimum or maximum of
  // 0 is kept and only an absent one becomes null.
  write(ItemTemplate, {
    ...place,
    parentId: place.id,
    type: item.type,
    text: item.text,
    required: item.required ? 1 : 0,
    unit: isMeasured ? "FAHRENHEIT" : null,
    minVal: item.min ?? null,
    maxVal: item.max ?? null,
    manualEntryEnabled: isMeasured ? 1 : 0,
    requireProbe: isMeasured ? enums.ProbeRequirementEnum.NOT_ALLOWED : null,
    subListTemplateId: item.subList ? templateIdOf(item.subList) : null,
    isMultiResult: item.isMultiResult ? 1 : 0,
    itemTemplateFlagConditionSetId: item.ifNo || item.ifOutOfRange ? flagConditionsIdOf(place.id) : null,
    ...item.template,
    ...times,
  });
}
