/**
 * Describes the picture of each person as a background, a few colors and a hairstyle, stored under
 * the person's full name. Looking up a name that isn't in the record gives undefined, so a caller
 * has to check for that before it reads a color.
 */
export interface Face {
  readonly background: string;
  readonly skin: string;
  readonly hair: string;
  readonly hairstyle: "short" | "long" | "bun" | "curls";
  readonly shirt: string;
  /**
   * Takes true or nothing: writing false doesn't compile, so a face without a beard leaves the
   * field out.
   */
  readonly hasBeard?: true;
  readonly hasGlasses?: true;
}

/** People missing here have no picture. */
export const faces: Readonly<Record<string, Face>> = {
  "Maria Alvarez": {
    background: "#fde68a",
    skin: "#e0a47e",
    hair: "#3b2417",
    hairstyle: "long",
    shirt: "#1e40af",
    hasGlasses: true,
  },
  "Daniel Okafor": {
    background: "#bae6fd",
    skin: "#8d5a3b",
    hair: "#1c1412",
    hairstyle: "short",
    shirt: "#f8fafc",
    hasBeard: true,
  },
  "Priya Raman": {
    background: "#fbcfe8",
    skin: "#b97a50",
    hair: "#1f1713",
    hairstyle: "bun",
    shirt: "#0f766e",
  },
  "Lucía Herrera": {
    background: "#bbf7d0",
    skin: "#d9a07a",
    hair: "#5b2c16",
    hairstyle: "curls",
    shirt: "#be123c",
  },
  "Hannah Lindqvist": {
    background: "#c7d2fe",
    skin: "#f3c9ab",
    hair: "#d9a441",
    hairstyle: "long",
    shirt: "#6d28d9",
  },
  "Marcus Bell": {
    background: "#fed7aa",
    skin: "#a56b45",
    hair: "#2a1a12",
    hairstyle: "curls",
    shirt: "#334155",
    hasBeard: true,
  },
};
