/*
 * Drives the notification lights in a browser, with a faked network and a camera that reads a
 * fixed code. Each test starts with the list open and two lights on it, then swaps the server's
 * answers before the click that needs them. A failed deletion and refused additions are both
 * followed by a second try that succeeds.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Button, usePromisePortal } from "../../../../components";
import type { readCodes } from "../../../../platform/camera/codeReader.web";
import { connectionOf, failing, type Fields } from "../../../../testing/answers";
import { findFlaws } from "../../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../../testing/network";
import { ana } from "../../../../testing/people";
import { drawScreen, type TestScreen } from "../../../../testing/screen";
import { NotificationLights } from "../../../components/NotificationLights";

/** The code that the camera reads, untidy as codes are. */
const CODE = " a84042AB ";
// Vitest moves this call above the imports, so CODE may be read only inside readCodes, which runs
// later.
vi.mock("../../../../platform/camera/codeReader.web", () => ({
  readCodes: ((_video, [type], onCode) => {
    // Reports the code at once for the first format asked for. The returned function, which would
    // stop the reading, has nothing to stop.
    if (type) onCode({ data: CODE, type });
    return () => {};
  }) satisfies typeof readCodes,
}));

const network = fakeNetwork();
const admin = { ...ana, roles: [{ id: "chef", isSensorAdmin: true, sensorsPermissions: { view: true } }] };

let screen: TestScreen;
/**
 * The id is built from the name, so "Kitchen" gets "light Kitchen", which the deletion test
 * expects to be sent.
 */
const light = (name: string | null, currentState: string) => ({
  id: `light ${name}`,
  name,
  visualAlertDeviceGroup: { currentState },
});
const answerWith = (answers: Fields) => void (network.answer = graphQLServer(answers));
/**
 * The variables of the latest request whose query mentions the field, so after a second try these
 * are the ones of that try.
 */
const sent = (field: string) =>
  network.requests.findLast(({ body }) => String(body.query).includes(field))?.body.variables;
const button = (name: string | RegExp) => page.getByRole("button", { name });
const text = (words: string) => page.getByText(words, { exact: true });

const Opener = () => {
  const { showPortal } = usePromisePortal();
  return <Button onPress={() => showPortal(NotificationLights)}>Open</Button>;
};

beforeEach(async () => {
  answerWith({ allVisualAlertDevices: connectionOf(light("Kitchen", "LEVEL_4"), light(null, "OFF")) });
  screen = drawScreen(<Opener />);
  screen.signIn(admin as typeof ana);
  await button("Open").click();
  await expect.element(text("Kitchen")).toBeVisible();
});

test("lights say what they show, and go when somebody deletes them", async () => {
  await expect.element(text("Level 4")).toBeVisible();
  // The light without a name falls back to this text.
  await expect.element(text("Visual Alert Device")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  // The deletion fails, so the light must stay in the list and the message must offer another try.
  answerWith({
    allVisualAlertDevices: connectionOf(light("Kitchen", "OFF")),
    deleteVisualAlertDevice: failing("no"),
  });
  // Both lights have such a button, and the first belongs to "Kitchen".
  await button("Visual alert menu button").first().click();
  await page.getByRole("menuitem", { name: "Delete" }).click();
  await expect.element(text("The notification light could not be deleted.")).toBeVisible();
  await expect.element(text("Kitchen")).toBeVisible();

  answerWith({ allVisualAlertDevices: connectionOf(), deleteVisualAlertDevice: { visualAlertDevice: {} } });
  await button("Try again").click();
  await expect.element(text("No notification lights")).toBeVisible();
  expect(sent("deleteVisualAlertDevice")).toMatchObject({ input: { id: "light Kitchen" } });
});

// One case for each text of the error modal; the prefix and the extra word show that a part of the
// message is enough.
test.each([
  { refusal: "Error: Visual alert device already exists", title: "Device already connected." },
  { refusal: "Sensor has not been configured yet", title: "Unrecognize device." },
  { refusal: "disk full", title: "Something went wrong." },
])("a new light is scanned and named, and '$refusal' loses nothing of it", async ({ refusal, title }) => {
  answerWith({ createVisualAlertDevice: failing(refusal) });
  await button("Connect Visual Alert Device").click();
  // The spaces and the mixed case must survive, since the id is sent as it was read.
  await expect.element(page.getByLabelText("Device ID")).toHaveValue(CODE);
  await page.getByLabelText("Name", { exact: true }).fill("Bar");
  await button("Save").click();
  await expect.element(text(title)).toBeVisible();
  await button("OK, got it").click();

  answerWith({
    createVisualAlertDevice: { visualAlertDevice: light("Bar", "OFF") },
    allVisualAlertDevices: connectionOf(light("Bar", "OFF")),
  });
  // Nothing is scanned or typed again: the form must still hold the code and the name after the
  // refusal.
  await button("Save").click();
  await expect.element(text("Bar")).toBeVisible();
  expect(sent("createVisualAlertDevice")).toMatchObject({ input: { devEUI: CODE, name: "Bar" } });
});
