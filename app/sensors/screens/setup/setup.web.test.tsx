/*
 * Runs the sensor screens in a browser against a fake network and a fake camera, from the scan or
 * typed ID to the mutation that is sent. Each test opens an address as a signed-in person, acts
 * through roles and labels, and then checks the page, the path or the recorded inputs. The shared
 * variables answers and screen are set anew for each test, by beforeEach and open. Changing
 * answers in the middle of a test changes what the server says to the next request.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { CameraPreviewProps, ReadCode } from "../../../platform/camera/types";
import { failing } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { getAddSensorRoute, getSensorDetailsRoute, GUIDES, SENSOR_ROUTES, SENSORS_PATH } from "../../paths";
import { setSensorTemplate } from "../../state/sensorTemplate";
import Sensors from "../Sensors";

/**
 * Vitest lifts vi.mock above the imports, so the object that its factory uses has to be created
 * with vi.hoisted to exist in time.
 */
const camera = vi.hoisted(() => ({ props: {} as CameraPreviewProps }));
vi.mock("../../../platform/camera", async (load) => ({
  ...(await load<object>()),
  // Draws nothing and keeps the props of its latest render, through which the tests see the wanted
  // formats and hand over codes.
  CameraPreview: (props: CameraPreviewProps) => {
    camera.props = props;
    return null;
  },
}));

const network = fakeNetwork();
const manager = { ...ana, roles: [{ id: "manager", isSensorAdmin: true }] };
/**
 * Has no name, unlike freezer, and is the one offered as available. Its RSSI of -75 is what the
 * page calls "Fair".
 */
const nearby = {
  id: "near",
  userReadableId: "0000a1b2",
  isActive: true,
  readings: [{ type: "RSSI", value: -75 }],
};
/**
 * Already has a name, so its ID is turned down for a new sensor, whether scanned or typed.
 */
const freezer = { id: "freezer", name: "Freezer", userReadableId: "0000c3d4", isActive: true };

let answers: Record<string, unknown>;
let screen: TestScreen;

beforeEach(() => {
  answers = { sensorDevices: [nearby, freezer] };
  // Looks up answers at every request instead of once, so both a new object and a changed entry
  // take effect.
  network.answer = (request) => graphQLServer(answers)(request);
});

/**
 * Sets screen, which button presses and later checks rely on, so it must run before pathname or
 * anything else that reads the store.
 */
const open = (path: string, person: typeof ana = manager) => {
  screen = drawScreen(<Sensors />, { path: SENSORS_PATH });
  screen.signIn(person);
  screen.store.history.push(path);
};
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
const text = (words: string) => page.getByText(words, { exact: false });
const pathname = () => screen.store.history.location.pathname;
/**
 * Finds requests by the mutation's name in the query text, in the order they were sent. Refused
 * attempts are included, which is why the tests below count them or take the last.
 */
const inputsOf = (mutation: string) =>
  network.requests
    .filter(({ body }) => String(body.query).includes(mutation))
    .map(({ body }) => (body.variables as { input: Readonly<Record<string, unknown>> }).input);

/** Waits until the camera looks for codes, and shows it one. */
const scan = async (data: string, type: ReadCode["type"] = "CODE_39") => {
  await expect.element(page.getByRole("dialog", { name: "Code scanner" })).toBeVisible();
  // Waits for the format as well as the dialog, because the optional call below would silently
  // drop a code if the preview had no handler yet.
  await expect.poll(() => camera.props.formats).toContain(type);
  camera.props.onCode?.({ data, type });
};

test("a sensor is added by its label and a name; a refusal says why", async () => {
  open(getAddSensorRoute());
  await scan("00A1B2");
  await expect.element(field("Sensor ID")).toHaveValue("00A1B2");
  await expect.element(button("Save")).toBeDisabled();
  await field("Name").fill(" Walk-in cooler ");
  expect(await findFlaws(screen.place)).toEqual([]);

  // The page shows its own wording with the ID filled in, chosen by explainAddError from this
  // message.
  answers.createSensorDevices = failing("Sensor belongs to another company");
  await button("Save").click();
  await expect.element(text("Sensor ID: 00A1B2 is already in use at another company.")).toBeVisible();
  await button("OK").click();
  // The server refuses without a payload. Then nothing was added, and the form can be used again.
  answers.createSensorDevices = failing("isActive is false");
  // This press also proves that Save works again after the first refusal was dismissed.
  await button("Save").click();
  await expect.element(text("Sensor is inactive.")).toBeVisible();
  // Somebody who is signed out finds their entries again.
  screen.signOut();
  // The lock has to be seen before signing in again; otherwise the check on the name could pass on
  // a form that never went away.
  await expect.element(page.getByRole("heading", { name: "Sensors Locked." })).toBeVisible();
  screen.signIn(manager);
  // The spaces are still there: the field keeps what was typed, and the name is trimmed for the
  // request, as the last check of this test shows.
  await expect.element(field("Name")).toHaveValue(" Walk-in cooler ");

  answers.createSensorDevices = { sensorDevices: [{ id: "near" }] };
  await button("Save").click();
  await expect.element(text("Walk-in cooler was added.")).toBeVisible();
  expect(pathname()).toBe(SENSORS_PATH);
  // Takes the last input because two refused attempts came before it.
  expect(inputsOf("createSensorDevices").at(-1)).toMatchObject({
    sensorDevices: [{ devEUI: "00A1B2", name: "Walk-in cooler" }],
  });
});

test("a code that cannot be taken says why, and leads to another scan or to typing", async () => {
  open(getAddSensorRoute());
  await scan("wine list");
  await expect.element(text("This is not the code of a sensor")).toBeVisible();
  await button("Scan again").click();
  // Matches the stored "0000c3d4" although case and leading zeros differ.
  await scan("C3D4");
  await expect.element(text("C3D4 is the sensor of “Freezer”.")).toBeVisible();
  await button("Scan again").click();
  // Neither device in answers has this ID, so the refusal speaks of gateways, not of another
  // sensor.
  await scan("FFFF");
  await expect.element(text("No gateway here hears the sensor FFFF.")).toBeVisible();
  await button("Enter ID").click();

  await field("Name").fill("Wine");
  await button("Scan the label").click();
  // Leaving the scanner leads back to the form with the name still in it.
  await button("Cancel").click();
  await expect.element(field("Name")).toHaveValue("Wine");
  await button("1 Sensor Available").click();
  await page.getByRole("button", { name: "a1b2 Signal Strength: Fair" }).click();
  await expect.element(field("Sensor ID")).toHaveValue("a1b2");
  await button("Clear").click();
  // The typed ID also filters the list: "77" fits no device on offer, while "A1B2" finds a1b2
  // whatever its case.
  await field("Sensor ID").fill("77");
  await expect.element(text("No results found")).toBeVisible();
  await field("Sensor ID").fill("A1B2");
  await expect.element(page.getByRole("button", { name: "a1b2 Signal Strength: Fair" })).toBeVisible();

  await field("Sensor ID").fill("c3d4");
  await field("Name").fill("Freezer");
  await expect.element(text("This is the sensor of “Freezer”.")).toBeVisible();
  // Both fields are filled here, so it is the ID already in use that keeps Save disabled.
  await expect.element(button("Save")).toBeDisabled();
});

test("a kind of unit gives the new sensor its name and rules, and the guide comes next", async () => {
  open(SENSORS_PATH);
  // Redux gives an action just to the reducers present at that moment, so the template's part of
  // the state must exist before the dispatch, or the template would be lost.
  await expect.poll(() => screen.store.getState()).toHaveProperty("sensorTemplate");
  screen.store.dispatch(setSensorTemplate({ id: "fridge", name: "Drawer fridge" }));
  // The zeros of 007 must survive, which they do only while the ID is treated as text and not as a
  // number.
  screen.store.history.push(`${SENSOR_ROUTES.ROOT}?add=true&barcodeSensorId=007&sensorTemplateId=fridge`);
  await expect.element(field("Name")).toHaveValue("Drawer fridge");
  await expect.element(field("Sensor ID")).toHaveValue("007");
  // While this page waits for its person, others add sensors of their own.
  screen.store.dispatch(setSensorTemplate({ id: "cooler", name: "Walk-in cooler" }));
  // An empty list is still a payload, so it counts as success, unlike the null answer in the
  // replacement test.
  answers.createSensorDevices = { sensorDevices: [] };
  await button("Save").click();
  // With a template the way leads to the guide; in the first test, without one, it led to
  // SENSORS_PATH.
  await expect.poll(pathname).toBe(GUIDES.PRE_INSTALLATION_GUIDE);
  // The input still says "fridge" although the store now holds "cooler": the page keeps the
  // template it was opened with.
  expect(inputsOf("createSensorDevices")).toMatchObject([
    {
      sensorDevices: [
        { devEUI: "007", name: "Drawer fridge", sensorTemplateId: "fridge", useTemplateDefaults: true },
      ],
    },
  ]);
});

test("other hardware is put in the place of a sensor, and taken from another one only after a question", async () => {
  open(getSensorDetailsRoute("freezer"));
  await button("Open menu").click();
  const scale = (name: string) => page.getByRole("menuitemradio", { name });
  await expect.element(scale("Fahrenheit")).toBeChecked();
  await scale("Celsius").click();
  // Choosing a scale closes the menu, so it is opened again to read the marks.
  await button("Open menu").click();
  await expect.element(scale("Celsius")).toBeChecked();
  await expect.element(scale("Fahrenheit")).not.toBeChecked();
  await page.getByRole("menuitem", { name: "Delete" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Cancel" }).click();
  await button("Open menu").click();
  await page.getByRole("menuitem", { name: "Delete" }).click();
  // Replacing is offered inside the dialog for deleting, so the way to it runs through Delete.
  await page.getByRole("dialog").getByRole("button", { name: "Replace" }).click();

  // While somebody types, a label in view is not read.
  await expect.poll(() => camera.props.formats).toContain("CODE_39");
  await button("Manual Entry").click();
  await field("Enter Sensor ID").fill(" 00A1B2 ");
  camera.props.onCode?.({ data: "A1B2", type: "CODE_39" });
  // An empty list shows that the code handed over during typing sent nothing.
  expect(inputsOf("replaceSensorDeviceHardware")).toEqual([]);

  // A null payload without an error brings no message to search, so the text is the one for
  // unknown errors.
  answers.replaceSensorDeviceHardware = null;
  await button("CONFIRM").click();
  await expect.element(text("Error Unknown.")).toBeVisible();
  await button("OK").click();
  screen.signOut();
  // Waits until the form is gone, so that the value checked after signing in comes from a form
  // drawn anew.
  await expect.element(field("Enter Sensor ID")).not.toBeInTheDocument();
  screen.signIn(manager);
  await expect.element(field("Enter Sensor ID")).toHaveValue(" 00A1B2 ");

  // Refuses until the input allows assigned hardware. From the message, the part after the colon
  // and before "See" gives the name "Bar fridge".
  answers.replaceSensorDeviceHardware = ({ input }: { input: { allowAssignedHardware: boolean } }) => {
    if (input.allowAssignedHardware) return { sensorDevice: { id: "freezer" } };
    throw new Error("It is assigned to: Bar fridge See its page");
  };
  await button("CONFIRM").click();
  await expect.element(text("The sensor Bar fridge (a1b2) is already in use.")).toBeVisible();
  await button("Continue").click();
  await expect.element(text("Sensor replaced successfully")).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "Freezer" })).toBeVisible();
  // One entry for each request: the null answer, the refusal that led to the question, and the
  // repeat after Continue. Only the last may take hardware from another sensor.
  expect(inputsOf("replaceSensorDeviceHardware").map((input) => input.allowAssignedHardware)).toEqual([
    false,
    false,
    true,
  ]);
  // All three carry the trimmed ID, although the field held spaces around it.
  expect(inputsOf("replaceSensorDeviceHardware")).toMatchObject(
    Array(3).fill({ hardwareId: "00A1B2", sensorDeviceId: "freezer" }),
  );
});

test("only who manages sensors sets them up, and an address without a page leads to the dashboard", async () => {
  open(getAddSensorRoute(), ben);
  const refusal = text("Only people who manage sensors can add or replace them.");
  await expect.element(refusal).toBeVisible();
  // The refusal has to vanish first, so that the next step starts from the dashboard.
  screen.store.history.push(SENSORS_PATH);
  await expect.element(refusal).not.toBeInTheDocument();
  // Without a query, readStart finds no page and gives null, which leads back to SENSORS_PATH.
  screen.store.history.push(SENSOR_ROUTES.ROOT);
  await expect.poll(pathname).toBe(SENSORS_PATH);
});
