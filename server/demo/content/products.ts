import { idOf } from "../rows";

export interface DemoProduct {
  /** The processes that it may go through; the first is the usual one. */
  readonly processes: readonly ProcessName[];
  /** What labels say about it. */
  readonly variables?: Readonly<Record<string, string>>;
}

export interface DemoStep {
  readonly name: string;
  readonly type: "COOL" | "HEAT" | "HOLD";
  readonly operator: "LESS_THAN_OR_EQUAL_TO" | "GREATER_THAN_OR_EQUAL_TO";
  /** Degrees Fahrenheit that end the step well. */
  readonly target: number;
  readonly minutes: number;
  /** How much earlier and later a check still counts. */
  readonly margin: number;
  readonly repeats?: number;
}

export interface DemoProcess {
  readonly description: string;
  readonly icon: string;
  readonly steps: readonly DemoStep[];
}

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
} satisfies Readonly<Record<string, DemoProcess>>;

export type ProcessName = keyof typeof processes;

export const products = {
  "Clam chowder": {
    processes: ["Two-stage cooling", "Reheating", "Hot holding"],
    variables: {
      ingredients: "Clams, potatoes, cream, onions, celery, bacon, flour, thyme",
      price: "$9.50",
      plu: "4011",
    },
  },
  "Roasted tomato soup": { processes: ["Two-stage cooling", "Reheating", "Hot holding"] },
  "Veal stock": { processes: ["Two-stage cooling"] },
  "Braised short rib": { processes: ["Two-stage cooling", "Reheating"] },
  "Mashed potatoes": { processes: ["Hot holding", "Reheating"] },
  "Lobster roll": {
    processes: [],
    variables: { ingredients: "Lobster, brioche, mayonnaise, celery, lemon", price: "$28.00", plu: "4022" },
  },
  "Caesar salad": {
    processes: [],
    variables: {
      ingredients: "Romaine, croutons, Parmesan, anchovies, egg yolk, lemon",
      price: "$12.00",
      plu: "4033",
    },
  },
} satisfies Readonly<Record<string, DemoProduct>>;

export type ProductName = keyof typeof products;

export const productIdOf = (name: ProductName) => idOf("product", name);
