/*
 * Drives the Sensors screens in a browser, from the choice of admins through their contact details
 * to the gateway options, against a fake GraphQL server. Each test opens the app at the selection
 * step through `open`, clicks its way on, and checks the page, the address or the mutations that
 * were sent. The answers are built afresh before each test and looked up at each request, so a
 * test can change them between two clicks.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failing } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { ADMINS, GATEWAYS, SENSORS_PATH } from "../../paths";
import Sensors from "../Sensors";

const network = fakeNetwork();
const manager = { ...ana, roles: [{ id: "manager", isSensorAdmin: true }] };
const reachable = { ...ana, emails: [{ id: "mail" }], phoneNumbers: [{ id: "phone" }] };
/**
 * Ana has an email address and a phone number and Ben has neither, so the contact form comes up
 * only once Ben is chosen.
 */
const people = [reachable, { ...ben, emails: [], phoneNumbers: [] }];

let answers: Record<string, unknown>;
beforeEach(() => {
  answers = {
    sensorsConfig: { id: "here", sensorAdmins: [{ id: ana.id }] },
    // Without a filter the optional chain gives undefined, `?? true` applies and both people are
    // returned. With `personIds` of Ben's id alone, only Ben is.
    people: ({ filter }: { filter?: { personIds?: readonly string[] } }) =>
      people.filter(({ id }) => filter?.personIds?.includes(id) ?? true),
    mobileCarriers: [{ id: "north", displayName: "North" }],
  };
  // The wrapper reads `answers` anew for each request. Passing `graphQLServer(answers)` directly
  // would fix the object at this point.
  network.answer = (request) => graphQLServer(answers)(request);
});

const open = (person: typeof ana = manager) => {
  const screen = drawScreen(<Sensors />, { path: SENSORS_PATH });
  screen.store.history.push(ADMINS.SELECTION);
  screen.signIn(person);
  return screen;
};
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
/**
 * Picks the admin mutations out of the recorded requests and keeps three fields of their input, so
 * the location id needn't be known here. Attempts that the server refused are counted too.
 */
const saved = () =>
  network.requests.flatMap(({ body }) => {
    if (!String(body.query).includes("assignSensorAdmins")) return [];
    const { sensorAdmins, sensorAdminEmails, sensorAdminPhones } = (
      body.variables as { input: Record<string, unknown> }
    ).input;
    return [{ sensorAdmins, sensorAdminEmails, sensorAdminPhones }];
  });

test("who can't be reached yet is asked for, and stays on the form until the server has it", async () => {
  const { place, store } = open();
  await page.getByText("Ben", { exact: false }).first().click();
  expect(await findFlaws(place)).toEqual([]);
  await button("Continue").click();
  await expect.element(field("Email")).toBeVisible();
  await button("Back button").click();
  await expect.element(page.getByRole("checkbox", { name: "Ben Adler" })).toBeChecked();
  await button("Continue").click();

  await field("Email").fill("ben@");
  await userEvent.tab();
  await expect.element(page.getByText("Email address is invalid!")).toBeVisible();
  await expect.element(button("Save")).toBeDisabled();
  await field("Email").fill("ben@new.example");
  expect(await findFlaws(place)).toEqual([]);

  answers.assignSensorAdmins = failing("Not now");
  await button("Save").click();
  await button("Set up later").click();
  await expect.element(page.getByText("The Sensors Admins could not be saved: Not now")).toBeVisible();
  expect(store.history.location.pathname).toBe(ADMINS.CONTACTS);

  answers.assignSensorAdmins = { sensorsConfig: { id: "here", sensorAdmins: [] } };
  await button("Try again").click();
  await expect.poll(() => store.history.location.pathname).toBe(GATEWAYS.GATEWAY_OPTIONS);
  // Ana is included without a click because `sensorsConfig` already names her. No phone number was
  // typed for Ben, so that list is empty.
  const input = {
    sensorAdmins: [ana.id, ben.id],
    sensorAdminEmails: [{ personId: ben.id, email: "ben@new.example" }],
    sensorAdminPhones: [],
  };
  // The same input appears twice: once for the refused attempt and once for "Try again", which
  // must not lose what was typed.
  expect(saved()).toEqual([input, input]);
});

test("everybody can be reached: nothing more is asked", async () => {
  answers.assignSensorAdmins = { sensorsConfig: { id: "here", sensorAdmins: [] } };
  const { store } = open();
  await button("Continue").click();
  await expect.poll(() => store.history.location.pathname).toBe(GATEWAYS.GATEWAY_OPTIONS);
  expect(saved()).toMatchObject([{ sensorAdmins: [ana.id] }]);
});

test("it is for administrators", async () => {
  open(ana);
  await expect.element(page.getByText("Sensors can only be setup by device admins.")).toBeVisible();
  await expect.element(button("Continue")).not.toBeInTheDocument();
});
