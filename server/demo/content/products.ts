/*
 * Describes what a kitchen makes and the timed temperature checks that the food goes through.
 * Products refer to processes by name, and because those names come from the keys of `processes`,
 * a product with an unknown process does not compile. Label values, including nutrition facts
 * built by a helper, sit beside them.
 */
import { idOf } from "../../../app/core/uuid";

/**
 * An empty `processes` list is allowed, as for food served straight away. Keys of `variables` are
 * case-sensitive: "Allergens" has a capital and "ingredients" has none.
 */
export interface DemoProduct {
  /** The processes that it may go through; the first is the usual one. */
  readonly processes: readonly ProcessName[];
  /** Values that its labels print. */
  readonly variables?: Readonly<Record<string, string | number>>;
}

export interface DemoStep {
  readonly name: string;
  /**
   * Does not tell which side of the target is good: one HOLD step has to stay at 135 or above, the
   * other at 41 or below. That is why each step names its operator too.
   */
  readonly type: "COOL" | "HEAT" | "HOLD";
  /**
   * The measured value stands on the left. With LESS_THAN_OR_EQUAL_TO and a target of 70, a
   * reading of 70 passes and 71 does not.
   */
  readonly operator: "LESS_THAN_OR_EQUAL_TO" | "GREATER_THAN_OR_EQUAL_TO";
  /** Degrees Fahrenheit that end the step well. */
  readonly target: number;
  /**
   * Counted for this step alone, not from the start of the process. Two-stage cooling has 120 and
   * then 240, which makes the six hours in all that its description gives. For a HOLD step it is
   * the time between checks.
   */
  readonly minutes: number;
  /** How much earlier or later a check may be made. */
  readonly margin: number;
  /**
   * Set on the HOLD steps and left out on the others, which are over once their target is reached.
   */
  readonly repeats?: number;
}

export interface DemoProcess {
  /**
   * Typed by hand, not worked out from the steps. Whoever changes a target or a time has to change
   * this text as well.
   */
  readonly description: string;
  readonly icon: string;
  /**
   * Order counts: "Cold holding" first cools to 41 and then holds there.
   */
  readonly steps: readonly DemoStep[];
}

/**
 * With `satisfies`, entries are checked against `DemoProcess` but the exact keys survive. A type
 * annotation in its place would turn `ProcessName` into any string, and misspelled processes would
 * pass.
 */
export const processes = {
  "Two-stage cooling": {
    description: "135 °F to 70 °F within 2 hours, then to 41 °F within 4 more",
    icon: "snowflake",
    steps: [
      {
        name: "Cool to 70 °F",
        type: "COOL",
        operator: "LESS_THAN_OR_EQUAL_TO",
        target: 70,
        minutes: 120,
        margin: 30,
      },
      {
        name: "Cool to 41 °F",
        type: "COOL",
        operator: "LESS_THAN_OR_EQUAL_TO",
        target: 41,
        minutes: 240,
        margin: 60,
      },
    ],
  },
  Reheating: {
    description: "To 165 °F within 2 hours",
    icon: "fire",
    steps: [
      {
        name: "Heat to 165 °F",
        type: "HEAT",
        operator: "GREATER_THAN_OR_EQUAL_TO",
        target: 165,
        minutes: 120,
        margin: 60,
      },
    ],
  },
  "Hot holding": {
    description: "135 °F or more, checked every 2 hours",
    icon: "thermometer",
    steps: [
      {
        name: "Hold at 135 °F",
        type: "HOLD",
        operator: "GREATER_THAN_OR_EQUAL_TO",
        target: 135,
        minutes: 120,
        margin: 15,
        repeats: 3,
      },
    ],
  },
  "Cold holding": {
    description: "To 41 °F within 4 hours, and kept there for the day",
    icon: "thermometer-low",
    steps: [
      {
        name: "Cool to 41 °F",
        type: "COOL",
        operator: "LESS_THAN_OR_EQUAL_TO",
        target: 41,
        minutes: 240,
        margin: 30,
      },
      {
        name: "Hold at 41 °F",
        type: "HOLD",
        operator: "LESS_THAN_OR_EQUAL_TO",
        target: 41,
        minutes: 240,
        margin: 30,
        repeats: 2,
      },
    ],
  },
} satisfies Readonly<Record<string, DemoProcess>>;

export type ProcessName = keyof typeof processes;

/**
 * Paired by position with the amounts given to `perServing`, so a name inserted in the middle
 * shifts the values after it. For the chowder, 290 goes to "calories", 55 to "cholesterol" and 520
 * to "potassium". A list that is too short is filled up with 0, and surplus amounts are dropped.
 */
const NUTRIENTS = [
  "calories",
  "fat",
  "saturated fat",
  "cholesterol",
  "sodium",
  "carbohydrates",
  "fiber",
  "sugars",
  "added sugars",
  "protein",
  "vitamin d",
  "calcium",
  "iron",
  "potassium",
] as const;

/** Grams, but milligrams of cholesterol, sodium and minerals, and micrograms of vitamins. */
const perServing = (servingSize: string, servings: number, amounts: readonly number[]) => ({
  "serving size": servingSize,
  servings,
  ...Object.fromEntries(NUTRIENTS.map((name, at) => [name, amounts[at] ?? 0])),
});

/**
 * Only products that spread `perServing` have nutrition values; the others lack those keys
 * altogether, which differs from having 0.
 */
export const products = {
  "Clam chowder": {
    processes: ["Two-stage cooling", "Reheating", "Hot holding"],
    variables: {
      ingredients: "Clams, potatoes, cream, onions, celery, bacon, flour, thyme",
      Allergens: "Shellfish, milk, celery, wheat",
      price: 9.5,
      plu: "4011",
      ...perServing("1 cup (240g)", 2, [290, 14, 8, 55, 890, 24, 2, 4, 0, 16, 0.4, 130, 2, 520]),
    },
  },
  "Roasted tomato soup": {
    processes: ["Two-stage cooling", "Reheating", "Hot holding"],
    variables: {
      ingredients: "Tomatoes, onions, cream, garlic, basil",
      Allergens: "Milk",
      price: 8,
      plu: "4055",
    },
  },
  "Veal stock": {
    processes: ["Two-stage cooling"],
    variables: {
      ingredients: "Veal bones, onions, carrots, celery, bay leaf",
      Allergens: "Celery",
      price: 11,
      plu: "4066",
    },
  },
  "Braised short rib": {
    processes: ["Two-stage cooling", "Reheating"],
    variables: {
      ingredients: "Beef, red wine, onions, carrots, celery, thyme",
      Allergens: "Celery",
      price: 24,
      plu: "4077",
    },
  },
  "Mashed potatoes": {
    processes: ["Hot holding", "Reheating"],
    variables: { ingredients: "Potatoes, butter, cream, nutmeg", Allergens: "Milk", price: 6.5, plu: "4088" },
  },
  "Lobster roll": {
    processes: [],
    variables: {
      ingredients: "Lobster, brioche, mayonnaise, celery, lemon",
      Allergens: "Shellfish, wheat, eggs, milk, celery",
      price: 28,
      plu: "4022",
      ...perServing("1 roll (210g)", 1, [430, 20, 6, 145, 780, 36, 2, 6, 3, 25, 0, 110, 2.4, 340]),
    },
  },
  "Lobster salad": {
    processes: ["Cold holding"],
    variables: {
      ingredients: "Lobster, mayonnaise, celery, chives",
      Allergens: "Shellfish, eggs, celery",
      price: 19.5,
      "price per pound": 42,
      plu: "4044",
    },
  },
  "Caesar salad": {
    processes: [],
    variables: {
      ingredients: "Romaine, croutons, Parmesan, anchovies, egg yolk, lemon",
      Allergens: "Fish, eggs, milk, wheat",
      price: 12,
      plu: "4033",
      ...perServing("1 salad (260g)", 1, [380, 30, 6, 40, 720, 17, 4, 3, 1, 11, 0.2, 260, 1.8, 410]),
    },
  },
} satisfies Readonly<Record<string, DemoProduct>>;

export type ProductName = keyof typeof products;

/**
 * Depends on the name alone: prices and processes can change without touching the id, but a
 * renamed product gets its id from different input.
 */
export const productIdOf = (name: ProductName) => idOf("product", name);
