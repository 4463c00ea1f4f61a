/*
 * Turns an amount in a unit of mass into one line of ounces, pounds and metric weight, and offers
 * the same as a formula function. The figures are all converted from the ounces, and their size
 * decides which of them appear.
 */
import { round } from "../../core/expression";
import { convert } from "../../core/numbers/mass";
import { toPlainAmount } from "../../core/numbers/numberText";

const MOST_GRAMS = 1000;
const MOST_OUNCES = 1000;

/** Halves go up. */
const write = (value: number, places: number): string => round(value, places).toFixed(places);

/** The net weight as packaged food in the United States states it: "NET WT 24 OZ (1.5 LBS) 680 g". */
export function formatFdaNetWeight(amount: number, unit: string): string {
  if (Number.isNaN(amount)) throw new Error("The net weight is no number");
  const ounces = convert(amount).from(unit).to("oz");
  const pounds = write(convert(ounces).from("oz").to("lb"), 1);
  const grams = write(convert(ounces).from("oz").to("g"), 0);
  // Compares the rounded grams, so 999.6 g becomes "1.0 kg" and not "1000 g".
  const metric =
    Number(grams) >= MOST_GRAMS ? `${write(convert(ounces).from("oz").to("kg"), 1)} kg` : `${grams} g`;
  if (ounces >= MOST_OUNCES) return `NET WT ${pounds} lbs (${metric})`;
  const inOunces = `NET WT ${write(ounces, 0)} OZ`;
  // The rounded pounds count here too: 15.9 oz are 0.99 lb, written as 1.0, so the pounds are
  // shown.
  return Number(pounds) >= 1 ? `${inOunces} (${pounds} LBS) ${metric}` : `${inOunces} (${metric})`;
}

interface FormulaEngine {
  setFunction(name: string, call: (values: readonly unknown[]) => string): void;
}

export const installFdaNetWeightFormula = (engine: FormulaEngine): void =>
  engine.setFunction("KEVRA_FDA_NET_WT", ([amount, unit]) =>
    formatFdaNetWeight(Number.parseFloat(toPlainAmount(String(amount))), String(unit)),
  );
