/*
 * Measures food with virtual thermometers, whose temperature and reach are set through the server,
 * and checks which item gets the value. The first test runs on two screens at once and leads one
 * thermometer through a whole list. The second brings a thermometer from one device to another.
 * Values come as the server's time is passed on, so most waits go through `measureUntil`, which
 * lets one value follow the other until the screen shows what is expected.
 */
import { test } from "vitest";
import { TIME_TO_COME_BACK, TIME_TO_RETURN } from "../app/bluetooth/probes/constants";
import { virtualProbes } from "../app/platform/virtualDevices";
import { holdClocks } from "./clocks";
import type { LocalServer } from "./localServer";
import { openLocation } from "./location";
import { leaveOneThermometer, measureUntil, TIME_BETWEEN_VALUES, untilProbeIsOn } from "./measuring";
import type { SCREENS } from "./tablet";

/**
 * The tests run at the same time and change the probes and the clock of their server, so none can
 * share a location.
 */
const [tablet, phone, buffet] = await Promise.all([openLocation(), openLocation(), openLocation()]);
const locations = { tablet, phone };

/** What each food is in degrees Celsius, and what its item has to say. One is too warm to be recorded without a tap. */
const FOODS = [
  ["Cut melon", 3, 37.4],
  ["Smoked salmon", 1, 33.8],
  ["Potato salad", 9, 48.2],
  ["Coleslaw", 3, 37.4],
  ["Yogurt with berries", 4, 4],
  ["Sliced ham", 0, 32],
  ["Scrambled eggs", 65, 149],
  ["Bacon", 71, 159.8],
  ["Breakfast potatoes", 67, 152.6],
  ["Oatmeal", 80, 176],
  ["Tomato soup", 75, 167],
  ["Roast chicken", 82, 179.6],
] as const;
const TOO_WARM = "Potato salad";
/** On the way to them the temperature hardly moves back, so they take a press of the probe's own button. */
const ALIKE: readonly string[] = ["Yogurt with berries", "Breakfast potatoes", "Tomato soup"];
/** The warm one calls for an action, so that people are back at the list. */
const AFTER_THE_WARM_ONE = "Coleslaw";
/**
 * The thermometer goes out of reach while this one is being measured.
 */
const WITH_A_BREAK = "Sliced ham";
/**
 * From this food on, another person is signed in and has to be named in the results.
 */
const BY_SOMEBODY_ELSE = "Bacon";

/**
 * Takes the server first, so that a test can then name just the changes, and the device if it is
 * not the usual one.
 */
const createSetProbe =
  (server: LocalServer) =>
  (changes: object, deviceUuid = "virtual-thermometer") =>
    server.post(`${virtualProbes}/set`, { deviceUuid, changes });

// Tests that run side by side take `expect` from their own context, which ties an assertion to the
// right test.
test.concurrent.for(["tablet", "phone"] as const satisfies readonly (keyof typeof SCREENS)[])(
  "on a %s twelve foods are measured with the probe alone, each value at its item",
  async (screen, { expect }) => {
    const { server, open } = locations[screen];
    const tablet = await open("device", { screen });
    const { page } = tablet;
    const setProbe = createSetProbe(server);
    await leaveOneThermometer(server);
    const summary = page.getByRole("alert");
    const recordButton = page.getByRole("button", { name: "Record temperature" });

    await tablet.signIn("Tom Becker", "4444");
    await tablet.openList("Buffet temperatures");
    const measure = async (food: string) => {
      await tablet.press(`${food} Probe`);
      await untilProbeIsOn(server, expect, page);
    };
    // One tap starts the measuring. After that the application moves on to the next item by
    // itself, except where the loop opens an item again.
    await measure("Cut melon");
    for (const [food, surroundings] of FOODS) {
      if (food === BY_SOMEBODY_ELSE) {
        await tablet.press("Log out");
        await tablet.signIn("Priya Raman", "3333");
        // Logging out has left the measuring, so it is started again at this food.
        await measure(food);
      }
      if (food === AFTER_THE_WARM_ONE) {
        await page.getByRole("button", { name: "Required action" }).waitFor();
        await measure(food);
      }
      await setProbe({ surroundings });
      if (food === WITH_A_BREAK) {
        // The break has to come while the value is settling. "TURN ON PROBE" then shows that the
        // loss was noticed before the thermometer returns.
        await measureUntil(server, expect, () => page.getByText("STABILIZING").isVisible());
        await setProbe({ isOutOfReach: true });
        await page.getByText("TURN ON PROBE").waitFor();
        await setProbe({ isOutOfReach: false });
      }
      if (food === TOO_WARM) {
        // This value waits for a tap, and the button can't be used before it is ready.
        await measureUntil(server, expect, () => recordButton.isEnabled());
        await recordButton.click();
      }
      // After a long break it may have been recorded by itself or not, and a press does no harm.
      if (ALIKE.includes(food) || food === WITH_A_BREAK) {
        // Either the prompt is there or the food is already recorded. Both can be visible at once,
        // so the first match is taken.
        const isSettled = page.getByText("PRESS BUTTON TO RECORD").or(summary.getByText(food));
        await measureUntil(server, expect, () => isSettled.first().isVisible());
        await server.post(`${virtualProbes}/act`, { deviceUuid: "virtual-thermometer", action: "press" });
      }
      await measureUntil(server, expect, () => summary.getByText(food).isVisible());
      // It rests there for a while.
      await server.pass(20 * TIME_BETWEEN_VALUES);
    }

    const rows = async (table: string) => {
      const lists = await server.rows("ListInstance");
      const templates = await server.rows("ListTemplate");
      const template = templates.find(({ title }) => title === "Buffet temperatures")?.id;
      // The open list is the one without a completion time, and the rows of other lists are left
      // out.
      const list = lists.find(({ listId, completionTime }) => listId === template && completionTime === null);
      return (await server.rows(table)).filter(({ listInstanceId }) => listInstanceId === list?.id);
    };
    const people = new Map((await server.rows("Person")).map(({ id, firstName }) => [id, firstName]));
    const items = new Map((await server.rows("ItemTemplate")).map(({ id, text }) => [id, text]));
    const measured = async () =>
      (await rows("ItemResult"))
        .filter(({ resultDouble }) => resultDouble !== null)
        .map(({ itemTemplateId, resultDouble, personId }) => [
          items.get(itemTemplateId ?? null),
          resultDouble,
          people.get(personId ?? null),
        ]);
    // Bacon is at index 7, so the seven foods before it are Tom's and the five from there on are
    // Priya's.
    const others = FOODS.findIndex(([food]) => food === BY_SOMEBODY_ELSE);
    // Order and number have to match too, so a value at the wrong item or a second one would fail.
    // 3 °C is 3 × 9 / 5 + 32 = 37.4, while the yogurt's item keeps its 4 in Celsius. `closeTo`
    // with 0 digits allows a difference below 0.5.
    await expect
      .poll(measured)
      .toEqual(
        FOODS.map(([food, , value], at) => [food, expect.closeTo(value, 0), at < others ? "Tom" : "Priya"]),
      );
    expect(await rows("ItemAudit")).toEqual([]);
  },
);

test.concurrent("a thermometer that people have left goes to another tablet, and records nothing there without a press", async ({
  expect,
}) => {
  const { server, open } = buffet;
  // Passing no time just gives the server's present time, with which both devices start.
  const time = await server.pass(0);
  const [tom, daniel] = await Promise.all([
    open("tablet", { time }),
    open("phone", { screen: "phone", time }),
  ]);
  const setProbe = createSetProbe(server);
  await leaveOneThermometer(server);
  await tom.signIn("Tom Becker", "4444");
  await tom.openList("Buffet temperatures");
  await tom.press("Cut melon Probe");
  await tom.page.getByText("CA-Probe 0417").waitFor();
  // The spare comes into reach after Tom's tablet has taken the other thermometer, so the phone
  // connects to the spare.
  await setProbe({ isOutOfReach: false }, "virtual-spare");
  await daniel.signIn("Daniel Okafor", "2222");
  await daniel.openList("Buffet temperatures");
  await daniel.press("Sliced ham Probe");
  await daniel.page.getByText("CA-Probe 0522").waitFor();
  // Now the phone has lost its thermometer, and the one that is left is still held by the tablet.
  await setProbe({ isOutOfReach: true }, "virtual-spare");
  await daniel.page.getByText("Another tablet may be connected to it.").waitFor();
  const { move } = holdClocks(server, [tom, daniel]);
  await move(TIME_TO_COME_BACK);

  // Tom leaves the measuring, and once the time to return has passed the phone can get his
  // thermometer.
  await tom.press("Go back");
  await tom.page.getByRole("button", { name: "Cut melon Probe" }).waitFor();
  await move(TIME_TO_RETURN);
  await daniel.page.getByText("CA-Probe 0417").waitFor();
  await setProbe({ surroundings: 3 });
  await measureUntil(server, expect, () => daniel.page.getByText("37.4").isVisible());
  await measureUntil(server, expect, () => daniel.page.getByText("PRESS BUTTON TO RECORD").isVisible());
  // Ten seconds with a settled value would be enough to record by itself, but here it has to wait
  // for the press that follows.
  await server.pass(20 * TIME_BETWEEN_VALUES);
  await daniel.page.getByText("Auto record off").waitFor();
  await daniel.press("Record temperature");
  await daniel.page.getByRole("alert").getByText("Sliced ham").waitFor();
});
