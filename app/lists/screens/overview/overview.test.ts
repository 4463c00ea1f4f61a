/*
 * Checks the plain functions behind the overview without drawing anything: the variables of the
 * query, the rows with their headings, the veil and ring of a row, and the news about processes.
 * Most tests are tables whose rows name a case, change a few fields of a common default and give
 * the result. The clock is set once at the top, and the names of days in the headings depend on
 * it.
 */
import { expect, test } from "vitest";
import type { AppTheme } from "../../../components/theme";
import { parseQuery } from "../../../router/queryString";
import { driveClock } from "../../../testing/clock";
import { DUE_STATUS } from "../../components/dueStatus";
import { getRowColors } from "../../components/listInstance/rowColors";
import { shouldRenderOverlay } from "../../components/listInstance/shouldRenderOverlay";
import { getCustomCategories } from "./categorySections";
import { createFlatlistConsumable } from "./createFlatlistConsumable";
import { mapPropsToVars } from "./listInstancesVariables";
import { getProcessNews } from "./processNews";

// Months count from 0, so this is Wednesday, 20 May 2026, at 15:00 local time.
driveClock(new Date(2026, 4, 20, 15).getTime());

/**
 * The defaults that each case changes. 900 and the two ids are easy to recognise in a filter, so a
 * case shows whether they were passed on or left out.
 */
const props = {
  pathname: "/lists/listInstances",
  search: "?mode=ALL",
  isSignedIn: true,
  displayListInstanceIds: ["a", "b"],
  shouldShowTasksListsEarly: false,
  displayBeforeTimestamp: 900,
  shouldShowWorkflowsWithinList: false,
} as const;
/**
 * Expected wherever the ids displayed now limit the query. The cases for managing and for a
 * workflowId leave it out.
 */
const shown = { listInstances: props.displayListInstanceIds };

test.each([
  ["what is displayed now", {}, { mode: "ALL", listType: "TASK", ...shown }],
  ["before that is known", { displayListInstanceIds: null }, { mode: "ALL", listType: "TASK" }],
  ["to nobody", { isSignedIn: false }, { mode: "ALL", listType: "TASK", ...shown, isShareAll: true }],
  [
    "early, with processes",
    { shouldShowTasksListsEarly: true, shouldShowWorkflowsWithinList: true },
    { mode: "ALL", listType: "ALL", ...shown, displayBeforeTimestamp: 900 },
  ],
  ["to whoever manages them", { search: "?mode=MANAGE" }, { mode: "MANAGE", listType: "TASK" }],
  [
    "of a folder",
    { search: "?listFolderId=f&mode=ALL&title=007" },
    { mode: "ALL", listType: "TASK", ...shown, rootListFolders: ["f"] },
  ],
  ["all processes", { search: "?workflowId=ALL_TIME_TEMP_LOGS" }, { mode: "ALL", listType: "LOG" }],
  ["one process", { search: "?workflowId=w" }, { mode: "ALL", workflowParentIds: ["w"] }],
])("the column asks for lists %s", (_name, changes, listFilter) =>
  expect(mapPropsToVars({ ...props, ...changes })).toEqual({
    listFilter,
    listSortOrder: { orderBy: "deadlineTimestamp", orderDirection: "ASC" },
  }),
);

// The ids and the limit of 900 are both set here, yet neither may reach the filter: the span is 1
// to 2, as the query says, turned from text into numbers.
test("past days are asked for from the latest on, whatever is displayed now", () => {
  const search =
    "?completionStatus=BOTH&dateRange=TODAY&displayAfterTimestamp=1&displayBeforeTimestamp=2&mode=ALL";
  expect(mapPropsToVars({ ...props, shouldShowTasksListsEarly: true, search })).toEqual({
    listFilter: {
      mode: "ALL",
      listType: "TASK",
      completionStatus: "BOTH",
      displayAfterTimestamp: 1,
      displayBeforeTimestamp: 2,
      isSublist: false,
    },
    listSortOrder: { orderBy: "deadlineTimestamp", orderDirection: "DESC" },
  });
});

test("the name of a folder comes back as it was", () => {
  const [category] = getCustomCategories([{ id: "f==", name: "Bar & grill, 100%" }]).categories;
  // Takes the query string off the route, so that what one function writes is read by the other.
  // The name holds "&", "%" and a comma, and the id ends in "==", all of which have to survive the
  // way there and back.
  const search = category?.route.slice(category.route.indexOf("?"));
  expect(parseQuery(search)).toEqual({ listFolderId: "f==", mode: "ALL", title: "Bar & grill, 100%" });
});

/**
 * A time in May 2026, in unix seconds. It is local time, like the days that the headings name.
 */
const due = (day: number, hour: number) => ({
  deadlineTimestamp: new Date(2026, 4, day, hour).getTime() / 1000,
});

test("each day has one heading, and what has no deadline stands last", () => {
  const undated = { deadlineTimestamp: null };
  // The undated list comes first to prove that it is moved to the end. On the 20th, 8:00 has
  // passed and 23:00 has not, yet both are today; midnight of the 21st is already tomorrow.
  const instances = [undated, due(18, 9), due(19, 9), due(20, 8), due(20, 23), due(21, 0), due(24, 9)];
  const rows = createFlatlistConsumable({ instances });
  // Each "-" is a list, so the two in a row after "Today" share one heading.
  expect(rows.map((row) => ("headerText" in row ? row.headerText : "-")).join(" ")).toBe(
    "Monday, May 18 - Yesterday - Today - - Tomorrow - Sunday, May 24 - No Deadline -",
  );
  // Without headings the lists aren't sorted either: the undated one stays first.
  expect(createFlatlistConsumable({ instances, noHeader: true })).toEqual(instances);
});

const cook = { id: "cook" };
// The person chosen has the id "p" and the role "cook". A list that is already theirs is veiled
// too, even if everybody may share it, while with nobody chosen nothing is veiled.
test.each([
  [false, "nobody is chosen", { selectedPerson: null, assignedId: "p" }],
  [true, "it has somebody", { assignedId: "p", canShareAll: true }],
  [false, "it is everybody's", { canShareAll: true }],
  [false, "a role is theirs", { rolesAssigned: [{ id: "host" }, cook] }],
  [true, "no role is theirs", { rolesAssigned: [{ id: "host" }] }],
  [true, "it is nobody's", {}],
])("a list is veiled: %s, when %s", (isVeiled, _name, assignment) =>
  expect(
    shouldRenderOverlay({
      assignedId: null,
      canShareAll: false,
      rolesAssigned: null,
      selectedPerson: { id: "p", roles: [cook] },
      ...assignment,
    }),
  ).toBe(isVeiled),
);

test.each([
  ["green while a list is being done", {}, "green"],
  ["not green while food in a process is not through", { isRunningProcess: true }, "gray"],
  ["red once that is late", { isRunningProcess: true, isLate: true }, "red"],
])("the ring of a row is %s", (_name, state, color) => {
  // Holds just the three colours that a ring can take in these cases, hence the cast.
  const theme = { colors: { green700: "green", gray500: "gray", error: "red" } } as unknown as AppTheme;
  const row = { isSelected: false, dueStatus: DUE_STATUS.NOT_DUE, isLate: false, isRunningProcess: false };
  expect(getRowColors(theme, { ...row, ...state }).ring).toBe(color);
});

/**
 * Passed in as the start of the day, so it needn't be a real midnight in any time zone.
 */
const TODAY = 1_800_000_000;
const NOW = TODAY + 3600;
/**
 * Exactly the limit for failures of the evening before. One that ended at this second is still
 * told, one that ended a second earlier is not, as the last two cases show.
 */
const YESTERDAY_AT_SIX = TODAY - 6 * 3600;
/** A check that was done, with the next one of its process. */
const food = (process: object = {}, next?: object) => {
  const done = { id: "done", completionTimestamp: TODAY + 100, expireTimestamp: TODAY + 7200 };
  // What `next` holds replaces these defaults. With an empty object the check can be done right
  // away: it has no display time, and it expires an hour after NOW.
  const open = { id: "open", completionTimestamp: null, expireTimestamp: TODAY + 7200, ...next };
  // Without `next` each check of the process is completed, so what follows has to come from the
  // server.
  const listInstances = next ? [done, open] : [done];
  const workflowInstance = {
    id: "soup",
    startTimestamp: TODAY,
    endTimestamp: null,
    listInstances,
    ...process,
  };
  return [{ instanceTitle: "Soup", workflowInstance }];
};
/**
 * Shown a minute after NOW, so the check is still to come.
 */
const held = { displayTimestamp: NOW + 60, deadlineTimestamp: NOW + 600 };
/**
 * The result when there is nothing to tell. Each case below states just what differs from it.
 */
const NOTHING = { coming: [], awaited: [], failed: [], isFromEarlier: false };

// Expiring exactly at NOW counts as expired, while an expiry of null means that the check doesn't
// expire. The process that was too warm began one second before TODAY, which is enough to be from
// earlier.
test.each([
  ["has a check to do", food({}, {}), {}],
  [
    "is held until its next check",
    food({}, held),
    { coming: [{ id: "open", name: "Soup", deadlineTimestamp: NOW + 600 }] },
  ],
  ["waits for the server", food(), { awaited: ["Soup"] }],
  [
    "nobody has measured in time here, but maybe elsewhere",
    food({}, { expireTimestamp: NOW }),
    { awaited: ["Soup"] },
  ],
  ["was measured and not submitted", food({}, { expireTimestamp: null }), {}],
  ["is through", food({ status: "SUCCESS", endTimestamp: TODAY + 100 }), {}],
  [
    "was too warm",
    food({ status: "FAIL", startTimestamp: TODAY - 1, endTimestamp: TODAY + 100 }),
    { failed: [{ name: "Soup", endTimestamp: TODAY + 100 }], isFromEarlier: true },
  ],
  [
    "failed yesterday evening",
    food({ status: "FAIL", startTimestamp: YESTERDAY_AT_SIX - 7200, endTimestamp: YESTERDAY_AT_SIX }),
    { failed: [{ name: "Soup", endTimestamp: YESTERDAY_AT_SIX }], isFromEarlier: true },
  ],
  ["failed yesterday afternoon", food({ status: "FAIL", endTimestamp: YESTERDAY_AT_SIX - 1 }), {}],
])("what is to be known of food that %s", (_name, lists, news) =>
  expect(getProcessNews(lists, NOW, TODAY)).toEqual({ ...NOTHING, ...news }),
);
