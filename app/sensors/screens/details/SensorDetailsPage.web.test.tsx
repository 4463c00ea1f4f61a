/*
 * Draws the sensor's details page in a browser and checks what a person sees, with a fake network
 * and a clock that the tests move. Before each test the shared variables get a fresh sensor and
 * fresh readings; open then draws the page, fills screen and signs in a manager. Requests for
 * readings go to answerReadings, the others are answered from answers. Both are looked up when a
 * request comes in, so a test changes them before open, or afterwards together with
 * screen.changeRows or a press that asks again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { fromSeconds, nowInSeconds } from "../../../core/time";
import { failing } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { newFinger } from "../../../testing/fingers";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { SensorDetailsPage } from "./SensorDetailsPage";

const time = driveClock();
const network = fakeNetwork();
const sensorDeviceId = toGlobalId("SensorDevice", "cooler");
const fewRights = {
  view: true,
  addOrReplaceDevices: false,
  turnOffAlerts: false,
  editAlerts: false,
  editMaps: false,
};
const manager = {
  ...ana,
  roles: [{ id: "lead", sensorsPermissions: { ...fewRights, renameDevices: true } }],
};
const stopEditing = vi.fn();
/**
 * Unix seconds, counted back from the clock at the moment of the call, so the same call gives a
 * later time once a test has advanced the clock.
 */
const ago = (minutes: number) => nowInSeconds() - 60 * minutes;
const readingOf = (type: string, value: number) => ({ type, value, readingTimestamp: ago(5) });

let answers: Record<string, unknown>;
let screen: TestScreen;
/** Degrees Celsius for each step of the graph until now. */
let measured: readonly (number | null)[];
let answerReadings: (query: URLSearchParams) => Response | Promise<Response>;

/**
 * Spaces the values 20 minutes apart and puts the last one at the present. With the default four
 * and a clock at 9:30, 4 falls on 8:30, 5 on 8:50, null on 9:10 and 10 on 9:30. An empty list
 * gives a series without values.
 */
const readingsOf = (values: readonly (number | null)[]) =>
  Response.json({
    results: { series: [{ values: values.map((value, at) => [ago(20 * (values.length - 1 - at)), value]) }] },
  });

beforeEach(() => {
  stopEditing.mockClear();
  measured = [4, 5, null, 10];
  // Reads measured when the request arrives, so a test can assign other values later without
  // replacing this function.
  answerReadings = () => readingsOf(measured);
  answers = {
    sensorDevice: {
      id: sensorDeviceId,
      name: "Cooler",
      type: "LORAWAN",
      userReadableId: "000A81",
      readings: [readingOf("TEMPERATURE", 10), readingOf("HUMIDITY", 70)],
      scenarios: [{ isActive: true, readingType: "TEMPERATURE", behavior: "ABOVE", reading: 5 }],
    },
  };
  // The server is built anew for each request and so sees whatever answers holds by then. The base
  // address only makes a relative URL parseable.
  network.answer = (request) =>
    request.path.startsWith("/rest")
      ? answerReadings(new URL(request.url, "http://localhost").searchParams)
      : graphQLServer(answers)(request);
});

/**
 * Overwrites whole fields of the sensor in place: new readings replace the list and are not added
 * to it. A page that is already drawn learns of it through screen.changeRows.
 */
const change = (fields: object) => Object.assign(answers.sensorDevice as object, fields);
const open = (isEditing = false) => {
  screen = drawScreen(
    <div style={{ display: "flex", flexDirection: "column", flex: 1 }}>
      <SensorDetailsPage
        sensorDeviceId={sensorDeviceId}
        temperatureScale="FAHRENHEIT"
        isEditing={isEditing}
        stopEditing={stopEditing}
      />
    </div>,
  );
  screen.signIn(manager);
};
const button = (name: string) => page.getByRole("button", { name, exact: true });
const graph = (name = "Temperature") => page.getByRole("slider", { name });
/**
 * One entry for each request for readings, in the order of the requests. Comparing the whole list
 * therefore also proves that no further request was made.
 */
const asked = (name: string) =>
  network.requests
    .filter(({ path }) => path.startsWith("/rest"))
    .map(({ url }) => new URL(url, "http://localhost").searchParams.get(name));

test("a sensor's graph is read by keyboard, and as a table", async () => {
  open();
  // 10 °C × 9 / 5 + 32 = 50 °F. The line above the graph drops trailing zeros, while the slider's
  // text keeps two decimals.
  await expect.element(page.getByText("50°F Wed 9:30 am")).toBeVisible();
  await expect.element(graph()).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  graph().element().focus();
  await expect.element(graph()).toHaveAttribute("aria-valuetext", "50.00 °F, Wed 9:30 am");
  // The step without a reading is passed over.
  await userEvent.keyboard("{ArrowLeft}");
  // Steps go through the measured points only, here those at 0, 1 and 3. From the last one, a step
  // to the left lands on 1, which is 5 °C or 41 °F.
  await expect.element(page.getByText("41.00 °F")).toBeVisible();
  await userEvent.keyboard("{Home}");
  await expect.element(graph()).toHaveAttribute("aria-valuetext", "39.20 °F, Wed 8:30 am");

  await button("Show as a table").click();
  // The table runs from the newest step to the oldest and, unlike the keyboard, keeps the step
  // without a reading.
  await expect
    .poll(() =>
      page
        .getByRole("row")
        .elements()
        .map(({ textContent }) => textContent),
    )
    .toEqual([
      "TimeTemperature",
      "Wed 9:30 am50.00 °F",
      "Wed 9:10 am--",
      "Wed 8:50 am41.00 °F",
      "Wed 8:30 am39.20 °F",
    ]);
});

test("a finger that moves sideways on the graph reads it, and one that moves up scrolls the page", async () => {
  // A phone on its side.
  await page.viewport(844, 390);
  open();
  await expect.element(graph()).toBeVisible();
  // Besides bringing the graph under the finger, this scrolls the page down, which leaves room for
  // the second gesture to pull it back.
  graph().element().scrollIntoView();
  const { x, width } = graph().element().getBoundingClientRect();
  // 39.20 °F is the first point, 4 °C. Its value stands in the tip, which is drawn while a point
  // is chosen.
  const isChosen = () => page.getByText("39.20 °F").query() !== null;
  const finger = newFinger();
  await finger.touch(x + width / 2, 200);
  await finger.move(x + width / 4, 210);
  // 20 pixels from the left edge the nearest point is the first. The 10 pixels of height that each
  // move adds must not turn the gesture into scrolling.
  await finger.move(x + 20, 220);
  await finger.lift();
  await expect.poll(isChosen).toBe(true);

  const { top } = graph().element().getBoundingClientRect();
  await finger.touch(x + 20, 100);
  // x stays the same while y grows from 100 to 250, so the browser takes the gesture for scrolling
  // and the content follows the finger: the graph's top has to move by more than 50 pixels.
  for (const y of [150, 200, 250]) await finger.move(x + 20, y);
  await finger.lift();
  await expect.poll(() => graph().element().getBoundingClientRect().top).toBeGreaterThan(top + 50);
  // The touch itself chooses a point. Once the browser scrolls, the graph loses the gesture and
  // has to forget that choice.
  await expect.poll(isChosen).toBe(false);
});

test("a rule on food has its line where only the air is measured", async () => {
  // The sensor simulates nothing, so the rule has to be applied to the air's temperature to get a
  // line at all: 6 °C is 42.8 °F.
  change({
    scenarios: [{ isActive: true, readingType: "TEMPERATURE_SIMULATED", behavior: "ABOVE", reading: 6 }],
  });
  open();
  await expect.element(page.getByText("42.8°F", { exact: true })).toBeVisible();
});

test("whoever signs in without the right to see sensors no longer sees one", async () => {
  open();
  await expect.element(graph()).toBeVisible();
  screen.signIn();
  await expect.element(page.getByText("You do not have permission to view Sensors.")).toBeVisible();
  await expect.element(graph()).not.toBeInTheDocument();
});

test("only the latest choice shows, whichever answer comes first", async () => {
  const humidity = deferred<Response>();
  // Type 4 is what the page asks for after a press on Show Humidity. That answer is held back
  // until the test resolves it, while the others come at once.
  answerReadings = (query) => (query.get("type") === "4" ? humidity.promise : readingsOf(measured));
  open();
  await button("Show Humidity").click();
  await button("Show Temperature").click();
  await expect.element(graph()).toBeVisible();
  // The late answer arrives when temperature is shown again. If it were taken, the graph would
  // show 70 in place of the 10 °C that are expected below.
  humidity.resolve(readingsOf([70]));
  await button("3 days").click();
  await button("3 days").click();
  await expect.element(page.getByText("50°F Wed 9:30 am")).toBeVisible();
  // Opening, humidity, temperature again and three days make four requests. The second press on 3
  // days changes nothing and must not ask again.
  expect(asked("type")).toEqual(["1", "4", "1", "1"]);
});

test("readings that could not be read are no empty range", async () => {
  answerReadings = () => new Response(null, { status: 500 });
  open();
  await expect.element(page.getByText("Sorry! An error has occurred.")).toBeVisible();
  // A successful answer without values has to read differently from the failure before it.
  measured = [];
  answerReadings = () => readingsOf(measured);
  await button("Retry").click();
  await expect.element(page.getByText("No data in range")).toBeVisible();
});

test("the graph follows a sensor that goes on measuring", async () => {
  open();
  await expect.element(page.getByText("50°F Wed 9:30 am")).toBeVisible();
  await time.advance(60_000);
  measured = [5, 10, 20];
  // Comes after the clock's advance, so its time is 60 seconds later than that of the first
  // reading. This newer time is what makes the graph load again; measured has to be changed before
  // that.
  change({ readings: [readingOf("TEMPERATURE", 20)] });
  await screen.changeRows();
  await expect.element(page.getByText("68°F Wed 9:31 am")).toBeVisible();
});

test("a sensor that somebody has deleted meanwhile doesn't seem to go on", async () => {
  open();
  await expect.element(graph()).toBeVisible();
  change({ isActive: false });
  await screen.changeRows();
  await expect.element(page.getByText("This sensor is no longer here.")).toBeVisible();
});

test("a sensor that simulates food shows how warm that is", async () => {
  change({
    simulation: "FRIDGE",
    readings: [readingOf("TEMPERATURE", 10), readingOf("TEMPERATURE_SIMULATED", 5)],
  });
  open();
  await expect.element(graph("Food Simulation")).toBeVisible();
  // A single request, so the air's readings are not loaded first and then replaced.
  expect(asked("type")).toEqual(["256"]);
  // Without a humidity reading there is one type to show, and the button that would go to the next
  // type names the current one.
  await expect.element(button("Show Food Simulation")).toBeDisabled();
  await expect.element(page.getByText("Air Temperature")).toBeVisible();
});

test("days are chosen for the graph, until another range is", async () => {
  open();
  await button("Custom Date Range").click();
  await button("Monday, March 2, 2026").click();
  // One day is a start without an end, which is not yet a range.
  await expect.element(button("DONE")).toBeDisabled();
  await button("Tuesday, March 10, 2026").click();
  await button("DONE").click();
  await expect.element(page.getByText("Mar 2, 2026 - Mar 10, 2026")).toBeVisible();
  const dayOf = (seconds: string | null | undefined) => fromSeconds(Number(seconds)).format("M/D HH:mm:ss");
  // The range covers whole days, from the first second of the first day to the last second of the
  // last. The request goes out after the dialog has closed, hence the polling.
  await expect.poll(() => dayOf(asked("from").at(-1))).toBe("3/2 00:00:00");
  expect(dayOf(asked("to").at(-1))).toBe("3/10 23:59:59");
  expect(asked("granularity")).toEqual(["TWENTY_MINUTES", "ONE_HOUR"]);

  // Confirming without having chosen a day leaves the range as it was. The list of granularities
  // below would have a fourth entry if this had asked again.
  await button("Custom Date Range").click();
  await button("DONE").click();
  await button("1 month").click();
  await expect.element(page.getByText("Mar 2, 2026 - Mar 10, 2026")).not.toBeInTheDocument();
  // Averages of half a day would hide a warm night.
  await expect.poll(() => asked("granularity")).toEqual(["TWENTY_MINUTES", "ONE_HOUR", "ONE_HOUR"]);
});

test("a name that the server refuses stays to be saved again, also when its person is signed out", async () => {
  answers.nameSensorDevice = failing("No");
  open(true);
  const field = page.getByRole("textbox", { name: "Display Name" });
  await expect.element(field).toHaveValue("Cooler");
  await field.fill(" ");
  await expect.element(button("Save")).toBeDisabled();
  // The field keeps the spaces as typed, also after the refusal; they are cut off in the request,
  // as the last expectation shows.
  await field.fill(" Walk-in ");
  await button("Save").click();
  await expect.element(page.getByText("The name could not be saved. It is still here.")).toBeVisible();
  await expect.element(field).toHaveValue(" Walk-in ");
  expect(stopEditing).not.toHaveBeenCalled();
  // Losing the person and having the rows change must not reset the field to the stored name,
  // Cooler.
  screen.signOut();
  await screen.changeRows();
  await expect.element(field).toHaveValue(" Walk-in ");
  screen.signIn(manager);

  answers.nameSensorDevice = { sensorDevice: { id: sensorDeviceId, name: "Walk-in" } };
  await button("Save").click();
  await expect.poll(() => stopEditing.mock.calls).toHaveLength(1);
  // The refused attempt is among the requests too, so the last one is looked for.
  const { variables } = network.requests.findLast(({ body }) =>
    String(body.query).includes("nameSensorDevice"),
  )!.body;
  expect(variables).toMatchObject({ input: { sensorDeviceId, name: "Walk-in" } });
});

test("whoever gives a sensor another name learns what stays with it, and what helps after a mix-up if they may do it", async () => {
  open(true);
  await expect.element(page.getByText("Alerts and lists stay with this sensor.")).toBeVisible();
  const help = page.getByText(/choose “Replace” in the menu/);
  await expect.element(help).not.toBeInTheDocument();
  const sensorsPermissions = { ...fewRights, renameDevices: true, addOrReplaceDevices: true };
  // The same person with one more right, while the page stays open: the help has to appear without
  // drawing the page anew.
  screen.signIn({ ...manager, roles: [{ id: "lead", sensorsPermissions }] });
  await expect.element(help).toBeVisible();
});

test.each([
  ["one that measures nothing yet", { readings: [] }, "Sensor Connecting"],
  ["a silent one", { alert: "DISCONNECT" }, "Sensor Disconnected"],
  ["one with an empty battery", { alert: "BATTERY" }, /^Replace the battery soon/],
  ["one that is shaken", { batteryDrainVibration: true }, "Battery drains quickly"],
  ["one whose alert is over", { alert: "DISCONNECT", endTimestamp: 9 }, "No active Alerts"],
])("%s", async (_name, { alert, endTimestamp, ...fields }: Record<string, unknown>, text) => {
  // alert and endTimestamp describe an event of the sensor, so they are taken out of the row; what
  // remains is set on the sensor itself. Rows without an alert get an empty list of events.
  const alerts = alert ? [{ readingType: alert, endTimestamp, scenario: { isActive: true } }] : [];
  change({ ...fields, scenarioEvents: alerts });
  open();
  await expect.element(page.getByText(text, { exact: true })).toBeVisible();
});

test("for three days a new sensor wants to be installed", async () => {
  // Exactly three days still count as new. One second more, as set further down, removes the
  // button.
  const threeDaysAgo = ago(3 * 24 * 60);
  change({ createTimestamp: threeDaysAgo });
  open();
  await button("INSTALLATION TIPS").click();
  expect(screen.store.history.location.pathname).toBe(
    `/sensors/guide/installation/${encodeURIComponent(sensorDeviceId)}`,
  );
  change({ createTimestamp: threeDaysAgo - 1 });
  await screen.changeRows();
  await expect.element(button("INSTALLATION TIPS")).not.toBeInTheDocument();
});
