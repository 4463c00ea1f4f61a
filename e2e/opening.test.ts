/*
 * Works through a kitchen's opening list on a tablet with a network and on a phone without one,
 * then compares the server's tables with what was entered. Each run puts its own location's server
 * and device into `server` and `tablet`, which the helpers read, so the runs can't overlap. The
 * answers are found again by the text of their items, and the time at which a run began keeps
 * older ones out.
 */
import { expect, test } from "vitest";
import type { LocalServer } from "./localServer";
import { openLocation } from "./location";
import type { Tablet } from "./tablet";
import { getBegin, getTime } from "./time";

/**
 * The keys are the values of `screen` below. With a location for each run, the answers of one
 * can't pass for those of the other.
 */
const kitchens = { tablet: await openLocation(), phone: await openLocation() };
let server: LocalServer;
let tablet: Tablet;

const choose = (text: string, answer: string) =>
  tablet.page
    .getByRole("radiogroup", { name: text })
    .getByRole("radio", { name: answer, exact: true })
    .click();
const write = async (text: string, answer: string) => {
  const field = tablet.page.getByRole("textbox", { name: text });
  await field.fill(answer);
  // `fill` leaves the focus in the field, and leaving it tells the page that the entry is
  // finished.
  await field.blur();
};
/**
 * "52" becomes the presses "5", "2" and "Record".
 */
const type = (button: string, number: string) => tablet.press(button, ...number.split(""), "Record");
/**
 * `all` takes the boxes that are there at this moment and does not wait for more. A click on a
 * ticked box would clear it, so this is for lists that nobody has begun.
 */
const tickAll = async () => {
  for (const box of await tablet.page.getByRole("checkbox").all()) await box.click();
};
const submit = async () => {
  await tablet.press("Submit");
  // The list behind has a button of the same name, so this one is looked for in the dialog.
  // Waiting until the dialog is hidden keeps the next press from meeting it.
  await tablet.page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
  await tablet.page.getByRole("dialog").waitFor({ state: "hidden" });
};

/** A warm cooler calls for a list of its own, which leads back. */
const rescueFood = async () => {
  await tablet.press("Required action");
  await choose("Was the door left open?", "Yes");
  await type("Warmest food inside Manual Input", "38");
  await tickAll();
  await submit();
  await tablet.page.getByRole("button", { name: "Required action" }).waitFor({ state: "hidden" });
};

const answerEverything = async () => {
  const { page } = tablet;
  await page.getByRole("checkbox", { name: "Lights, hoods and gas are on" }).click();
  // The timer runs through the whole list and is stopped in the last step, so its value is checked
  // for being a number and no more.
  await tablet.press("How long does the flat-top take to get hot? Start timer");
  // 52 is too warm and calls for the action that `rescueFood` takes. The 38 of the milk does not,
  // which the count of 0 confirms.
  await type("Walk-in cooler Manual Input", "52");
  await rescueFood();
  await type("Milk in the door Manual Input", "38");
  expect(await page.getByRole("button", { name: "Required action" }).count()).toBe(0);
  await choose("Is everything dated and within its date?", "Yes");
  for (const text of ["Scan the code at the walk-in door", "Scan the milk that is opened first"]) {
    await tablet.press(`${text} Scan Code`);
    await page.getByRole("button", { name: `${text} Scanned` }).waitFor();
  }
  await tablet.press("Photo of the walk-in shelves Take photo button", "Take Picture", "Save");
  await page.getByRole("button", { name: "Item photo result" }).waitFor();
  await tablet.press("Oldest date on the shelves Select Date", "DONE");

  // This opens a list inside the list. Submitting it leads back to the items that follow.
  await tablet.press("Coffee and tea station 0 / 3");
  await choose("Are cups and saucers clean?", "No");
  await tickAll();
  await submit();

  await type("Sanitizer strength (ppm) Number type button", "200");
  await choose("How sharp are the knives?", "4");
  await choose("How clean did the night crew leave the kitchen?", "9");
  await choose("Burners that light at once", "0");
  await tablet.press("Which machine needs care? Select Asset");
  await page.getByRole("dialog").getByRole("radio").first().click();
  await write("Soup of the day", "Roasted tomato");
  await type("Portions left from yesterday Number type button", "12");
  await type("Portions made today Number type button", "40");
  // Nobody types this value: it is the 12 and the 40 from above, added by the application.
  await page.getByRole("button", { name: "Portions of soup 52" }).waitFor();
  await tablet.press("Special of the day Select");
  await page.getByRole("radio", { name: "Short rib" }).click();
  await tablet.press("Who runs the line? Select Person", "Tom Becker");
  await tablet.press("When does the fish delivery come? Select Time", "DONE");
  await tablet.press("Next visit of the hood cleaners Select Time", "DONE");
  await write("Anything the line should know?", "Short on halibut");
  await tablet.press("Opened by Sign");
  await page.getByRole("img", { name: "Signature Pad" }).click();
  await tablet.press("DONE");
  await page.getByRole("button", { name: "How long does the flat-top take to get hot? Stop" }).click();
};

/**
 * Gives undefined when no row has the value.
 */
const findId = async (table: string, column: string, value: string) =>
  (await server.rows(table)).find((row) => row[column] === value)?.id;

/** What the server has of the answers since `begin`, by the text of their items. */
const readAnswers = async (begin: number) => {
  // Results carry the id of their item, and this map turns it into the text. If two items had the
  // same text, the later result would replace the earlier one.
  const texts = new Map((await server.rows("ItemTemplate")).map(({ id, text }) => [id, String(text)]));
  const answers = (await server.rows("ItemResult")).filter(
    ({ completionTime }) => Number(completionTime) >= begin,
  );
  return Object.fromEntries(answers.map((answer) => [texts.get(answer.itemTemplateId ?? "") ?? "", answer]));
};

test.each([
  ["on a tablet", { screen: "tablet", isOffline: false }],
  ["on a phone without a network", { screen: "phone", isOffline: true }],
] as const)("the kitchen is opened %s, and the server has every answer", async (_, { screen, isOffline }) => {
  server = kitchens[screen].server;
  tablet = await kitchens[screen].open(screen, { screen });
  const begin = getBegin();
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Opening kitchen");
  // Stopped after the list is open, so the answers and the submitting happen without a server.
  if (isOffline) await server.stop();
  await answerEverything();
  await tablet.untilTold("List submitted", submit);
  // Rounded up to whole seconds: at 1000.4 the end is 1001, so an answer from the last moment does
  // not count as too late.
  const end = Math.ceil(getTime() / 1000);

  if (isOffline) {
    await server.start();
    // The phone is told to sync by hand, through the button that begins with the location's name.
    await tablet.page.getByRole("button", { name: /^Harborside Kitchen\./ }).click();
    await tablet.press("Sync Now");
  }
  const daniel = await findId("Person", "firstName", "Daniel");
  // The list about the warm food was submitted on its own, so it has to arrive as well.
  for (const title of ["Opening kitchen", "Food out of temperature"]) {
    const listId = await findId("ListTemplate", "title", title);
    const readList = async () =>
      (await server.rows("ListInstance")).find(
        (list) => list.listId === listId && Number(list.completionTime) >= begin,
      );
    await expect.poll(readList).toMatchObject({ submitPersonId: daniel, incompleteCount: 0 });
  }
  // Answers arrive bit by bit, so the whole set is read again until it fits. Further items and
  // columns are allowed. Yes and a tick are stored as 1, No as 0, and a date as its local midnight
  // in seconds.
  await expect
    .poll(() => readAnswers(begin))
    .toMatchObject({
      "Lights, hoods and gas are on": { resultDouble: 1 },
      "How long does the flat-top take to get hot?": { resultDouble: expect.any(Number) },
      "Walk-in cooler": { resultDouble: 52 },
      "Was the door left open?": { resultDouble: 1 },
      "Warmest food inside": { resultDouble: 38 },
      "Milk in the door": { resultDouble: 38 },
      "Is everything dated and within its date?": { resultDouble: 1 },
      "Scan the code at the walk-in door": { resultDouble: 1 },
      "Scan the milk that is opened first": { resultDouble: 1 },
      "Oldest date on the shelves": { resultDouble: new Date(getTime()).setHours(0, 0, 0, 0) / 1000 },
      "Are cups and saucers clean?": { resultDouble: 0 },
      "Sanitizer strength (ppm)": { resultDouble: 200 },
      "How sharp are the knives?": { resultDouble: 4 },
      "How clean did the night crew leave the kitchen?": { resultDouble: 9 },
      "Burners that light at once": { resultDouble: 0 },
      "Soup of the day": { resultText: "Roasted tomato" },
      "Portions of soup": { resultDouble: 52 },
      "Special of the day": { resultId: await findId("ItemOption", "value", "Short rib") },
      "Who runs the line?": { resultId: await findId("Person", "firstName", "Tom") },
      "When does the fish delivery come?": { resultDouble: expect.any(Number) },
      "Next visit of the hood cleaners": { resultDouble: expect.any(Number) },
      "Anything the line should know?": { resultText: "Short on halibut" },
      "Opened by": { resultText: expect.stringMatching(/^\[\[\[/) },
    });
  const answers = await readAnswers(begin);
  for (const { personId, systemRecorded, completionTime } of Object.values(answers)) {
    // What the system recorded by itself belongs to nobody, and the rest to the person who signed
    // in.
    expect(personId).toBe(systemRecorded ? null : daniel);
    expect(completionTime).toBeLessThanOrEqual(end);
  }
  // The chosen machine and the photo are rows of other tables, which point to the answer by its
  // id.
  const readRows = async (table: string, text: string) =>
    (await server.rows(table)).filter(({ itemResultId }) => itemResultId === answers[text]?.id);
  await expect.poll(() => readRows("ItemResultValue", "Which machine needs care?")).toHaveLength(1);
  await expect.poll(() => readRows("File", "Photo of the walk-in shelves")).toMatchObject([{ uploaded: 1 }]);
});
