/*
 * Drives the tools area in a browser: the menu for different people, the weather through its
 * states, and the calculator by tap and key. The weather test puts its readings and errors into
 * the store directly, so the figures are fixed. The screens are also searched for flaws along the
 * way, and an empty list means that none were found.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme } from "../../components";
import { TOOLS_ROOT } from "../../router/paths";
import { findFlaws } from "../../testing/findFlaws";
import { ana, asManager } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { getWeatherError, getWeatherStart, getWeatherSuccess } from "../state/weather";
import Tools from "./Tools";

/**
 * A string or a pattern; patterns are used for menu entries, whose names may hold more than the
 * title.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name });

// A narrow, tall viewport like that of a phone, set again before each test.
beforeEach(() => page.viewport(390, 844));

test("the menu offers what the device and its person have", async () => {
  const { place, signIn, signOut } = drawScreen(<Tools />, { path: TOOLS_ROOT });
  await expect.element(button(/Weather/)).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await expect.element(button(/QR Codes/)).not.toBeInTheDocument();
  signIn(asManager(ana));
  await expect.element(button(/QR Codes/)).toBeVisible();
  // Signing out has to take the entry away again, without a reload of the menu.
  signOut();
  await expect.element(button(/QR Codes/)).not.toBeInTheDocument();
});

test("the weather comes in the degrees of its country, or in those that somebody prefers", async () => {
  const { place, store, show } = drawScreen(<Tools />, { path: TOOLS_ROOT });
  await button(/Weather/).click();
  store.dispatch(getWeatherError("LOCATION_UNAVAILABLE"));
  await expect.element(page.getByText(/Location information is unavailable/)).toBeVisible();

  // A high of 0 and no low at all: zero must be shown as a temperature, and only the missing value
  // as dashes.
  const day = { dow: "Friday", condition: "Rain", conditionKeywords: ["rain"], high: 0 };
  const currentConditions = {
    locationName: "Portland",
    condition: "Snow",
    conditionDescription: "Snow",
    conditionKeywords: ["snow"],
    currentTemperature: 32,
    country: "US",
  };
  const reading = getWeatherSuccess({ currentConditions, forecast: [day], source: "NOAA Weather" });
  store.dispatch(reading);
  await expect.element(page.getByText("32°")).toBeVisible();
  await expect.element(page.getByText("H 0°")).toBeVisible();
  await expect.element(page.getByText("L --")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await button("Celsius").click();
  // (0 - 32) × 5 / 9 is -17.8, shown as -18.
  await expect.element(page.getByText("H -18°")).toBeVisible();
  store.dispatch(getWeatherStart());
  await expect.element(page.getByText("Loading Weather...")).toBeVisible();
  // The same reading after a reload must still appear in Celsius, so the preference outlives the
  // loading state.
  store.dispatch(reading);
  await expect.element(page.getByText("H -18°")).toBeVisible();
  // Colours differ between the themes, so the same screen is searched again in the dark one.
  show(darkTheme);
  expect(await findFlaws(place)).toEqual([]);
  // An error after a good reading must still be shown, even though the store has held weather
  // before.
  store.dispatch(getWeatherError("FAILED_WEATHER_REQUEST"));
  await expect.element(page.getByText(/please try again/)).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
});

test("the calculator takes taps and keys", async () => {
  const { place, signIn, signOut } = drawScreen(<Tools />, { path: TOOLS_ROOT });
  await button(/Calculator/).click();
  await button("7").click();
  await button("Multiply").click();
  await button("8").click();
  await button("Equals").click();
  await expect.element(page.getByRole("status")).toHaveTextContent("56");
  await userEvent.keyboard("+4");
  // Backspace removes the 4 and 6 takes its place, so the sum is 56 + 6 = 62.
  await userEvent.keyboard("{Backspace}6=");
  await expect.element(page.getByRole("status")).toHaveTextContent("62");
  // After a result, a digit starts a new number instead of extending 62.
  await button("9").click();
  // The 9 that was just clicked may hold the focus, and Enter must not press it again: 9 + 2 gives
  // 11, while 99 + 2 would give 101.
  await userEvent.keyboard("{Enter}+2=");
  await expect.element(page.getByRole("status")).toHaveTextContent("11");
  expect(await findFlaws(place)).toEqual([]);

  // What somebody has begun isn't added to the next person's numbers.
  signIn();
  // Leaves an addition to 11 pending. If it survived signing out, 5 and Equals would give 16
  // instead of 5.
  await button("Add").click();
  signOut();
  await expect.element(page.getByRole("status")).toHaveTextContent("0");
  await button("5").click();
  await button("Equals").click();
  await expect.element(page.getByRole("status")).toHaveTextContent("5");
});
