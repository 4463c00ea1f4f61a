/*
 * Gives each kind of demo step one short checklist of what to do when food misses its temperature.
 * The record is keyed by the step's `type`, so a new kind of step without a list here does not
 * compile.
 */
import { ItemType } from "../../../app/database/entities";
import type { ItemsOfList } from "./checklists";
import type { DemoStep } from "./products";

/**
 * Makes every text a required checkmark, in the order given.
 */
const rescue = (title: string, texts: readonly string[]): ItemsOfList => ({
  title,
  items: texts.map((text) => ({ type: ItemType.Checkmark, text, required: true })),
});

/** Lists for food that is too warm or too cold while it cools, heats or is held. */
export const rescues: Readonly<Record<DemoStep["type"], ItemsOfList>> = {
  COOL: rescue("Food that cools too slowly", [
    "It stands in ice water or in shallow pans, and is stirred",
    "What took longer than its time is thrown away, or reheated to 165 °F",
  ]),
  HEAT: rescue("Food that heats too slowly", [
    "It is back on the heat, and stirred",
    "What took longer than two hours is thrown away",
  ]),
  HOLD: rescue("Food that is not held at its temperature", [
    "What was out of temperature for more than four hours is thrown away",
    "The rest is reheated to 165 °F, or cooled to 41 °F",
  ]),
};
