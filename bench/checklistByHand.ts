/*
 * Reads the measured checklist with a single statement that yields one row, whose `items` column
 * is a JSON array of arrays. `toItem` then gives each value its name by position and turns the
 * database ids into global ones. The order of the columns in the SQL and the indexes in `toItem`
 * therefore have to change together. The database of `openChecklists` must be in use when this
 * runs.
 */
import { toGlobalId } from "../app/core/globalId";
import { dbManager } from "../app/database";
import { enums } from "../app/graphql/types/enums";
import { CHECKLIST } from "./checklist";

// The fastest way that we know to read one checklist: one statement that puts all its items into one list of values,
// which get their names only at the end. One statement for each table, joined with maps, took as long in Node and
// longer in the browser.
const OPTIONS = `CASE WHEN template.itemOptionSetId IS NOT NULL THEN (
  SELECT json_group_array(json_array(id, value, color) ORDER BY sortOrder) FROM ItemOption
  WHERE itemOptionSetId = template.itemOptionSetId) END`;
/**
 * The item's values take the places 0 to 6, the person's 7 to 9, the template's 10 to 16 and the
 * options 17. The left joins keep items that nobody has answered. Without active items the
 * aggregate is an empty array, not null.
 */
const CHECKLIST_SQL = `SELECT list.id, list.instanceTitle, list.deadline, list.completionTime, (
    SELECT json_group_array(json_array(item.id, item.completionTime, item.isDisplayed, item.swept, item.resultDouble,
      item.resultText, item.systemRecorded, person.id, person.firstName, person.lastName, template.id, template.text,
      template.type, template.required, template.minVal, template.maxVal, template.itemOptionSetId, ${OPTIONS})
      ORDER BY item.sortOrder)
    FROM ItemResult item LEFT JOIN Person person ON person.id = item.personId
    LEFT JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE item.listInstanceId = list.id AND item.active = 1) AS items
  FROM ListInstance list WHERE list.id = ?`;

/**
 * Turns the enum around, from name to code into code to name, since the rows hold codes.
 */
const typeNames = Object.fromEntries(Object.entries(enums.ItemTypeEnum).map(([name, code]) => [code, name]));
/**
 * Keeps null apart from false. `isSwept` does without this, so there null becomes false.
 */
const toBoolean = (value: unknown) => (value === null ? null : Boolean(value));
type Values = readonly (string | number | null)[];

const toItem = (item: Values) => {
  // The nested options may arrive as an array, or as a string if SQLite passed them on as plain
  // text. They are null for a template without an option set.
  const options = (typeof item[17] === "string" ? JSON.parse(item[17]) : item[17]) as Values[] | null;
  // An item without a person has null in place 7 from the left join, and gets null instead of an
  // object of nulls.
  return {
    id: toGlobalId("ItemResult", String(item[0])),
    completionTimestamp: item[1],
    isDisplayed: toBoolean(item[2]),
    isSwept: Boolean(item[3]),
    resultDouble: item[4],
    resultText: item[5],
    systemRecorded: toBoolean(item[6]),
    person: item[7]
      ? { id: toGlobalId("Person", String(item[7])), firstName: item[8], lastName: item[9] }
      : null,
    itemTemplate: {
      id: toGlobalId("ItemTemplate", String(item[10])),
      text: item[11],
      type: typeNames[Number(item[12])],
      isRequired: Boolean(item[13]),
      minValue: item[14],
      maxValue: item[15],
      itemOptionSet: options && {
        id: toGlobalId("ItemOptionSet", String(item[16])),
        itemOptions: options.map(([id, value, color]) => ({
          id: toGlobalId("ItemOption", String(id)),
          value,
          color,
        })),
      },
    },
  };
};

export async function readChecklistByHand() {
  // The id is the table's key, so the first row is the whole answer.
  const [list] = await dbManager.runReadQuery(CHECKLIST_SQL, [CHECKLIST]);
  return {
    listInstance: {
      id: toGlobalId("ListInstance", String(list?.id)),
      instanceTitle: list?.instanceTitle,
      deadlineTimestamp: list?.deadline,
      completionTimestamp: list?.completionTime,
      itemResults: (JSON.parse(String(list?.items)) as Values[]).map(toItem),
    },
  };
}
