/*
 * Lists the demo's labels with their categories, the batches and choices used in printing, and the
 * prep lists. Categories, templates and products are tied to labels by types, so a wrong key there
 * doesn't compile. Batches and prep lists name their labels in plain strings, which must repeat a
 * name in `labels` to the letter. Labels come from one small function per category, and a few then
 * replace the template that it chose.
 */
import type { TemplateName } from "./labelTemplates";
import type { RoleName } from "./people";
import type { ProductName } from "./products";

export interface DemoCategory {
  /** If missing, the category is for everybody. */
  readonly roles?: readonly RoleName[];
  /**
   * Six hexadecimal digits without a leading #.
   */
  readonly color: string;
}

export interface DemoLabel {
  /**
   * Batches and prep lists find the label by this name, so it has to be unique, and a new name has
   * to be carried over to them.
   */
  readonly name: string;
  readonly category: CategoryName;
  /**
   * Decides which other fields matter. Labels on the nutrition, order and buffet sign templates
   * have a `keeps` of 0, since those templates print no use-by time.
   */
  readonly template: TemplateName;
  /** Hours from the prep to the use-by time. */
  readonly keeps: number;
  /**
   * Fills the "allergens" text tag, so the labels on the "grab and go" and "buffet sign" templates
   * have it. The template named "allergens" doesn't use it: there, people choose from a list as
   * they print.
   */
  readonly allergens?: string;
  /** Hours that it takes to thaw. */
  readonly thaws?: number;
  /** Asks for the product at every print. */
  readonly asksForProduct?: true;
  /**
   * No label has both this and `asksForProduct`. Labels with neither stand for something that
   * isn't tied to a product, such as sliced tomatoes.
   */
  readonly product?: ProductName;
  /** Prints as soon as everything is filled in, again and again. */
  readonly printsByItself?: true;
  /** How often it was printed in the last days. */
  readonly prints?: number;
}

/**
 * `satisfies` keeps the exact keys for `CategoryName` and still checks the colors and the names of
 * roles.
 */
export const labelCategories = {
  "Vegetables & salad": { color: "15803D" },
  "Meat & fish": { color: "C2410C" },
  Thawing: { color: "0E7490" },
  "Sauces & soups": { color: "B45309" },
  "Dairy & eggs": { color: "1E6FD9" },
  "Grab & go": { color: "7E22CE" },
  Catering: { color: "475569", roles: ["General manager", "Chef"] },
} satisfies Readonly<Record<string, DemoCategory>>;

export type CategoryName = keyof typeof labelCategories;

/**
 * In hours, as `keeps` and `thaws` are, so `3 * DAY` is 72. Durations inside the templates count
 * seconds instead.
 */
const DAY = 24;

/**
 * Fixes the category and template first and returns a function for the single labels.
 * `salad("Croutons", 7 * DAY, { prints: 2 })` gives a label in "Vegetables & salad" on the "date
 * code" template that keeps 168 hours. `more` is spread last, so whatever it contains wins over
 * the other arguments.
 */
const inCategory =
  (category: CategoryName, template: TemplateName = "date code") =>
  (name: string, keeps: number, more: Partial<DemoLabel> = {}): DemoLabel => ({
    name,
    category,
    template,
    keeps,
    ...more,
  });
const salad = inCategory("Vegetables & salad");
const protein = inCategory("Meat & fish");
/**
 * These labels need `thaws` as well, for the template's "Thawed" date. It is shorter than `keeps`
 * in each of them: halibut takes 24 hours to thaw and keeps for 72.
 */
const frozen = inCategory("Thawing", "thawing");
const sauce = inCategory("Sauces & soups");
const dairy = inCategory("Dairy & eggs");
/**
 * The default template prints allergens, so a label that stays on it should pass `allergens`.
 */
const toGo = inCategory("Grab & go", "grab and go");
const catering = inCategory("Catering", "allergens");

/**
 * Where a label needs another template than its category's, `template` stands after the spread;
 * before it, the helper's value would win. "Opened jar" keeps for 120 hours, and its template
 * holds the same five days as a duration of its own, so the two have to change together.
 */
export const labels: readonly DemoLabel[] = [
  salad("Sliced tomatoes", 2 * DAY, { prints: 9 }),
  salad("Romaine, washed", 3 * DAY, { prints: 8 }),
  salad("Shaved red onion", 3 * DAY, { prints: 4 }),
  salad("Diced cucumber", 2 * DAY),
  salad("Micro greens", 4 * DAY),
  salad("Roasted beets", 4 * DAY),
  salad("Croutons", 7 * DAY, { prints: 2 }),
  protein("Halibut, portioned", 2 * DAY, { prints: 7 }),
  protein("Oysters, shucked", DAY, { prints: 5 }),
  protein("Lobster meat", 2 * DAY, { prints: 6 }),
  protein("Chicken breast, raw", 2 * DAY, { prints: 3 }),
  protein("Braised short rib", 4 * DAY, { product: "Braised short rib", prints: 5 }),
  protein("Bacon, cooked", 3 * DAY),
  frozen("Halibut", 3 * DAY, { thaws: DAY, prints: 3 }),
  frozen("Shrimp, peeled", 2 * DAY, { thaws: 12 }),
  frozen("Chicken breast", 4 * DAY, { thaws: 2 * DAY, prints: 2 }),
  frozen("Brioche buns", 5 * DAY, { thaws: 4 }),
  sauce("Clam chowder", 3 * DAY, { product: "Clam chowder", prints: 10 }),
  sauce("Roasted tomato soup", 4 * DAY, { product: "Roasted tomato soup", prints: 3 }),
  sauce("Veal stock", 5 * DAY, { product: "Veal stock" }),
  sauce("Caesar dressing", 5 * DAY, { prints: 4 }),
  sauce("Lemon aioli", 4 * DAY, { prints: 2 }),
  sauce("Cocktail sauce", 7 * DAY),
  sauce("Chef's hot sauce", 14 * DAY),
  { ...sauce("Opened jar", 5 * DAY), template: "opened" },
  dairy("Whipped cream", 2 * DAY),
  dairy("Hard-boiled eggs", 5 * DAY, { prints: 2 }),
  dairy("Crème fraîche, opened", 7 * DAY),
  dairy("Grated Parmesan", 7 * DAY),
  toGo("Lobster roll", 6, { product: "Lobster roll", allergens: "shellfish, wheat, eggs, milk" }),
  toGo("Caesar salad to go", DAY, { product: "Caesar salad", allergens: "fish, eggs, milk, wheat" }),
  toGo("Chowder, pint", 2 * DAY, { product: "Clam chowder", allergens: "shellfish, milk, wheat" }),
  { ...toGo("Lobster roll: nutrition", 0, { product: "Lobster roll" }), template: "nutrition" },
  { ...toGo("Chowder: nutrition", 0, { product: "Clam chowder" }), template: "nutrition" },
  { ...toGo("Lobster salad, by weight", 2 * DAY, { product: "Lobster salad" }), template: "by weight" },
  {
    ...toGo("Lobster salad, tray after tray", 2 * DAY, { product: "Lobster salad", printsByItself: true }),
    template: "by weight",
  },
  { ...toGo("Guest's order", 0), template: "order" },
  toGo("Lunch case: lobster roll", 6, { product: "Lobster roll", allergens: "shellfish, wheat, eggs, milk" }),
  toGo("Lunch case: Caesar salad", DAY, { product: "Caesar salad", allergens: "fish, eggs, milk, wheat" }),
  toGo("Lunch case: chowder", 2 * DAY, { product: "Clam chowder", allergens: "shellfish, milk, wheat" }),
  { ...toGo("Office lunch: order", 0), template: "order" },
  { ...toGo("Office lunch: sandwiches", 4), template: "allergens" },
  { ...toGo("Office lunch: lobster salad", 4, { product: "Lobster salad" }), template: "by weight" },
  { ...toGo("Any product", DAY, { asksForProduct: true }), template: "shelf" },
  { ...toGo("Soup & salad: soup", DAY, { asksForProduct: true }), template: "shelf" },
  { ...toGo("Soup & salad: Caesar salad", DAY, { product: "Caesar salad" }), template: "shelf" },
  catering("Platter: raw bar", 4),
  catering("Platter: sandwiches", 4),
  { ...catering("Buffet sign: chowder", 0), template: "buffet sign", allergens: "Shellfish, milk, wheat" },
  { ...catering("Party: raw bar", 0), template: "order" },
  { ...catering("Party: sandwiches", 0), template: "order" },
  { ...catering("Party: lobster rolls", 4, { product: "Lobster roll" }), template: "contains" },
];

interface DemoLabelBatch {
  readonly name: string;
  /**
   * The labels in each batch belong to this same category.
   */
  readonly category: CategoryName;
  readonly collated?: true;
  /**
   * Names from `labels`. The type accepts any string, so a misspelled name goes unnoticed by the
   * compiler.
   */
  readonly labels: readonly string[];
}

/** Sets of labels that are printed with one tap. */
export const labelBatches: readonly DemoLabelBatch[] = [
  {
    name: "Salad station set-up",
    category: "Vegetables & salad",
    labels: ["Romaine, washed", "Croutons", "Shaved red onion"],
  },
  {
    name: "Chef's sauces",
    category: "Sauces & soups",
    collated: true,
    labels: ["Lemon aioli", "Cocktail sauce", "Chef's hot sauce"],
  },
  {
    name: "Lunch case",
    category: "Grab & go",
    labels: ["Lunch case: lobster roll", "Lunch case: Caesar salad", "Lunch case: chowder"],
  },
  {
    name: "Office lunch",
    category: "Grab & go",
    labels: ["Office lunch: order", "Office lunch: sandwiches", "Office lunch: lobster salad"],
  },
  {
    name: "Soup & salad",
    category: "Grab & go",
    labels: ["Soup & salad: soup", "Soup & salad: Caesar salad"],
  },
  {
    name: "Party order",
    category: "Catering",
    labels: ["Party: raw bar", "Party: sandwiches", "Party: lobster rolls"],
  },
];

/** Lists from which people choose when they print. */
export const labelOptions: Readonly<Record<string, readonly string[]>> = {
  Allergens: ["Milk", "Eggs", "Fish", "Shellfish", "Tree nuts", "Peanuts", "Wheat", "Soybeans", "Sesame"],
  Portion: ["Half", "Whole", "Double", "Family"],
};
/** Choices that are no longer offered. */
export const withdrawnOptions: readonly string[] = ["Double"];

interface DemoPrepItem {
  readonly label: string;
  /**
   * The unit for `units`, `atLeast` and `onHand` alike.
   */
  readonly unit: string;
  /** Units needed on a day with `REFERENCE_SALES`. */
  readonly units: number;
  /**
   * A floor for slow days. At a quarter of the reference sales, 30 portions of halibut would
   * shrink to 7.5, below the 12 wanted here. It is lower than `units` for each item.
   */
  readonly atLeast: number;
  /**
   * Scaling by sales leaves fractions. At 9500 dollars against 8000, 4 pans of tomatoes become
   * 4.75, or 5 when rounded up, and 2 tubs of croutons become 2.375, or 2 when rounded down. Only
   * items in quarts or pounds do without it.
   */
  readonly round?: "up" | "down";
  /** Amount that somebody has counted today. */
  readonly onHand?: number;
}

export interface DemoPrepList {
  readonly name: string;
  /**
   * Null when there is no figure for the day. That differs from 0, which would scale every amount
   * down to nothing.
   */
  readonly salesRevenue: number | null;
  readonly items: readonly DemoPrepItem[];
}

/** Sales, in dollars a day, that the units of the prep lists are meant for. */
export const REFERENCE_SALES = 8000;

/**
 * The lists cover different states: sales known or not, and items counted or not. An `onHand` of
 * 0, as for the sandwich platters, means that somebody counted and found none, while croutons have
 * no count at all. Code that tests the field for truth would confuse the two.
 */
export const prepLists: readonly DemoPrepList[] = [
  {
    name: "Salad station",
    salesRevenue: 9500,
    items: [
      { label: "Sliced tomatoes", unit: "pans", units: 4, atLeast: 2, round: "up", onHand: 1 },
      { label: "Romaine, washed", unit: "tubs", units: 6, atLeast: 3, round: "up", onHand: 2 },
      { label: "Shaved red onion", unit: "pans", units: 2, atLeast: 1, round: "up", onHand: 3 },
      { label: "Caesar dressing", unit: "quarts", units: 5, atLeast: 2, onHand: 1.5 },
      { label: "Croutons", unit: "tubs", units: 2, atLeast: 1, round: "down" },
    ],
  },
  {
    name: "Grill and fish",
    salesRevenue: null,
    items: [
      { label: "Halibut, portioned", unit: "portions", units: 30, atLeast: 12, round: "up" },
      { label: "Lobster meat", unit: "pounds", units: 9, atLeast: 4 },
      { label: "Braised short rib", unit: "portions", units: 24, atLeast: 10, round: "up" },
      { label: "Lemon aioli", unit: "quarts", units: 3, atLeast: 1 },
    ],
  },
  {
    name: "Soups",
    salesRevenue: 9500,
    items: [
      { label: "Clam chowder", unit: "gallons", units: 5, atLeast: 2, round: "up", onHand: 2 },
      { label: "Roasted tomato soup", unit: "gallons", units: 2, atLeast: 1, round: "up" },
    ],
  },
  {
    name: "Platters",
    salesRevenue: 9500,
    items: [
      { label: "Platter: raw bar", unit: "platters", units: 3, atLeast: 1, round: "up", onHand: 1 },
      { label: "Platter: sandwiches", unit: "platters", units: 4, atLeast: 2, round: "up", onHand: 0 },
    ],
  },
];
