/*
 * Writes the demo kitchen's label printing into a location: templates, options, categories,
 * labels, batches, prep lists and the links between them. Ids are computed from names and not read
 * back, so rows can refer to each other without passing ids along. The price is that a name used
 * in two places must be spelled the same in both. Rows share one set of times, from which the
 * times of options and past prints are counted back.
 */
import { idOf } from "../../app/core/uuid";
import {
  DateCode,
  DateCodeBackground,
  DateCodeBatch,
  DateCodeBatchHasDateCode,
  DateCodeCategory,
  DateCodeCategoryHasGroup,
  DateCodeHasCategory,
  DateCodeLabel,
  DateCodeOnHand,
  DateCodeTemplate,
  DateCodeUsesPrepList,
  ItemTemplateHasLabel,
  LabelOption,
  LabelOptionSet,
  PrepList,
  PrepListFormula,
} from "../../app/database/entities";
import { checklists } from "./content/checklists";
import {
  type CategoryName,
  type DemoCategory,
  type DemoLabel,
  type DemoPrepList,
  labelBatches,
  labelCategories,
  labelOptions,
  labels,
  prepLists,
  REFERENCE_SALES,
  withdrawnOptions,
} from "./content/labels";
import {
  labelTemplates,
  optionSetIdOf,
  templateDocuments,
  type TemplateName,
} from "./content/labelTemplates";
import { productIdOf } from "./content/products";
import { companyId, itemIdOf, personIdOf, roleIdOf, type Times } from "./location";
import { hasPicture, pictureIdOf } from "./pictures";
import { mediaFamilyOf } from "./printers";
import type { Writer } from "./rows";

const categoryIdOf = (name: CategoryName) => idOf("label category", name);
/**
 * Batches, prep lists and checklist items name labels in plain text. A name that isn't among the
 * labels stops the writing here, instead of leaving a row that points to nothing.
 */
const labelIdOf = (name: string) => {
  if (!labels.some((label) => label.name === name)) throw new Error(`The demo kitchen has no label ${name}`);
  return idOf("label", name);
};
/**
 * The id that the versions of a template have in common. Labels refer to this one, so a new
 * version reaches them without a change to their rows.
 */
const templateFamilyOf = (name: TemplateName) => idOf("label template", name);

const BACKGROUND = idOf("label background", "Grab & go frame");

const HOUR = 3600;
const HOURS = 1;
const DAYS = 2;
const RENDERER = "2.8.6";

export function writeLabels(write: Writer, locationId: string, times: Times): void {
  // Spread into many of the rows below, which are therefore active unless they set something else
  // after it.
  const shared = { locationId, companyId, active: 1, ...times };
  write(DateCodeBackground, {
    id: BACKGROUND,
    name: "Grab & go frame",
    fileId: pictureIdOf("Grab & go frame"),
    width: 3,
    height: 2,
    locationId,
    ...times,
  });
  for (const name of Object.keys(labelTemplates)) writeTemplate(write, name as TemplateName, times);
  for (const [name, values] of Object.entries(labelOptions)) writeOptions(write, name, values, times);
  // A category without roles gets no group rows at all.
  for (const [name, { color, roles = [] }] of Object.entries<DemoCategory>(labelCategories)) {
    const id = categoryIdOf(name as CategoryName);
    write(DateCodeCategory, { id, name, color, ...shared });
    for (const role of roles)
      write(DateCodeCategoryHasGroup, {
        id: idOf("label category role", name, role),
        dateCodeCategoryId: id,
        groupId: roleIdOf(role),
        ...times,
      });
  }
  for (const label of labels) writeLabel(write, label, shared);
  for (const { name, category, collated, labels: names } of labelBatches) {
    const batchId = idOf("label batch", name);
    write(DateCodeBatch, {
      id: batchId,
      name,
      categoryId: categoryIdOf(category),
      collated: collated ? 1 : 0,
      ...shared,
    });
    // The position in the batch's list is the print order, counted from 0.
    names.forEach((label, printOrder) =>
      write(DateCodeBatchHasDateCode, { batchId, dateCodeId: labelIdOf(label), printOrder }),
    );
  }
  for (const prepList of prepLists) writePrepList(write, prepList, shared);
  writeItemLabels(write, times);
}

/** Lets people print missing labels from the items that ask whether things are labeled. */
function writeItemLabels(write: Writer, times: Times): void {
  for (const checklist of checklists)
    checklist.items.forEach(({ text }, position) => {
      // The check comes inside the loop because an item's id depends on its position in the whole
      // checklist; filtering first would shift the positions and link labels to the wrong items.
      // The word must appear in lower case.
      if (!text.includes("labeled")) return;
      for (const label of ["Clam chowder", "Sliced tomatoes", "Halibut, portioned"])
        write(ItemTemplateHasLabel, {
          itemTemplateParentId: itemIdOf(checklist, position),
          labelId: labelIdOf(label),
          active: 1,
          companyId,
          ...times,
        });
    });
}

/** Writes the template together with the version that it replaced, which labels no longer use. */
function writeTemplate(write: Writer, key: TemplateName, times: Times): void {
  const template = labelTemplates[key];
  const parentId = templateFamilyOf(key);
  // For the two requirements the mere presence of the key counts, so a template that sets one to
  // false would still get a 1.
  const row = {
    parentId,
    name: template.name,
    width: template.width,
    height: template.height,
    glyphorVersion: RENDERER,
    requiresAuth: "requiresAuth" in template ? 1 : 0,
    requiresInput: "requiresInput" in template ? 1 : 0,
    backgroundId: key === "grab and go" ? BACKGROUND : null,
    labelMediaParentId: mediaFamilyOf(template.media),
    ...templateDocuments(template),
    ...times,
  };
  // The replaced version takes the family's id as its own and is inactive; the current one gets an
  // id of its own and the same parentId. The fields set after the spread must stay there to win
  // over the row's.
  write(DateCodeTemplate, { ...row, id: parentId, name: `${template.name} (old)`, active: 0 });
  write(DateCodeTemplate, { ...row, id: idOf("label template", key, 2) });
}

function writeOptions(write: Writer, name: string, values: readonly string[], times: Times): void {
  const optionSetId = optionSetIdOf(name);
  write(LabelOptionSet, { id: optionSetId, name, ...times });
  // People are offered the options in the order of their creation.
  values.forEach((value, at) => {
    const id = idOf("label option", name, value);
    // Gives values one second apart, all before the common time: of three, the first is 3 seconds
    // earlier and the last 1 second. It has to follow the spread times, or all would be equal and
    // the order lost.
    const createTime = times.createTime - values.length + at;
    const active = withdrawnOptions.includes(value) ? 0 : 1;
    write(LabelOption, { id, optionSetId, name: value, value, ...times, active, createTime });
  });
}

interface Shared extends Times {
  readonly locationId: string;
  readonly companyId: string;
  readonly active: number;
}

function writeLabel(write: Writer, label: DemoLabel, shared: Shared): void {
  const { name, keeps, allergens, thaws, asksForProduct, product, printsByItself, prints = 0 } = label;
  const id = labelIdOf(name);
  const dateCodeCategoryId = categoryIdOf(label.category);
  // The value is in seconds in either case; the interval only tells the unit. 72 hours give 259200
  // in days, 36 hours give 129600 in hours, as they aren't whole days.
  const after = (hours: number) => ({ value: hours * HOUR, interval: hours % 24 === 0 ? DAYS : HOURS });
  // Thawing time and allergens are left out entirely when the label has none, not written as empty
  // fields.
  const fields = {
    duration: {
      prep: { value: 0, interval: HOURS },
      useBy: after(keeps),
      ...(thaws && { thawed: after(thaws) }),
    },
    ...(allergens && { text: { allergens } }),
  };
  // The number after AS- is 1000 plus the first four hex digits of the id, so 00ff gives AS-1255.
  // It stays the same as long as the label's name does.
  write(DateCode, {
    id,
    productName: name,
    externalLabelId: `AS-${1000 + Number.parseInt(id.slice(0, 4), 16)}`,
    dateCodeCategoryId,
    parentTemplateId: templateFamilyOf(label.template),
    templateVars: JSON.stringify({
      fields,
      ...(asksForProduct && { determineProductAtPrintTime: true, allowAtPrintTimeProductEdits: true }),
    }),
    requiresInput: asksForProduct ? 1 : 0,
    productId: product ? productIdOf(product) : null,
    imageFileId: hasPicture(name) ? pictureIdOf(name) : null,
    duration: keeps * HOUR,
    autoPrintOnAptCompleted: printsByItself ? 1 : 0,
    ...shared,
  });
  // The category is kept twice, on the label and in this joining row, so a change has to reach
  // both.
  write(DateCodeHasCategory, {
    id: idOf("label in category", name),
    dateCodeId: id,
    dateCodeCategoryId,
    active: 1,
    createTime: shared.createTime,
    updateTime: shared.updateTime,
  });
  // Makes up earlier prints, 11 hours apart and going back from the common time. The first is 11
  // hours old with 2 copies by Priya Raman, the second 22 hours with 3 by Tom Becker, the third 33
  // hours with 1 by Priya Raman again. With no prints given, the loop doesn't run.
  for (let back = 1; back <= prints; back++) {
    const printed = shared.createTime - back * 11 * HOUR;
    write(DateCodeLabel, {
      id: idOf("print", name, back),
      locationId: shared.locationId,
      dateCodeId: id,
      count: 1 + (back % 3),
      startPersonId: personIdOf(back % 2 === 0 ? "Tom Becker" : "Priya Raman"),
      createTime: printed,
      startTime: printed,
      endTime: printed,
      updateTime: printed,
    });
  }
}

/**
 * The company is taken out of the shared fields so that it isn't spread into the list, unit and
 * stock rows; only the formula gets it, by name.
 */
function writePrepList(
  write: Writer,
  { name, salesRevenue, items }: DemoPrepList,
  { companyId: _company, ...shared }: Shared,
): void {
  const prepListId = idOf("prep list", name);
  write(PrepList, { id: prepListId, name, salesRevenue, ...shared });
  items.forEach(({ label, unit, units, atLeast, round, onHand }, sortOrder) => {
    const dateCodeId = labelIdOf(label);
    write(PrepListFormula, {
      id: idOf("prep list formula", name, label),
      prepListId,
      dateCodeId,
      companyId,
      numUnits: units,
      minUnits: atLeast,
      sales: REFERENCE_SALES,
      round: round ?? null,
      shouldPrint: 1,
      sortOrder,
      ...shared,
    });
    // The id comes from the label alone, without the list, so a label is expected in one prep list
    // only.
    write(DateCodeUsesPrepList, { id: idOf("prepared in", label), dateCodeId, unit, ...shared });
    // A stock of 0 is written as well; only a label whose stock isn't given goes without a row.
    if (onHand !== undefined) write(DateCodeOnHand, { dateCodeId, unitsOnHand: onHand, ...shared });
  });
}
