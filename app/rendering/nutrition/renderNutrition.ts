/*
 * Chooses the renderer for the nutrition value of an item by its format. Tabular variants are
 * looked up first, and the vertical and linear formats follow in the switch. A missing value or an
 * unknown format ends in a warning without an item.
 */
import { WarningType } from "../document/issues";
import type { ItemRenderer } from "../document/results";
import type { NutritionValue } from "./deriveNutritionValues";
import { NutritionFactsFormat } from "./facts";
import { createLinearDisplay } from "./linear/createLinearDisplay";
import { createTabularPanel } from "./tabular/createTabularPanel";
import { getTabularVariant } from "./tabular/variants";
import { createVerticalTable } from "./vertical/createVerticalTable";

/** Nutrition facts in the format that the template wants. */
export const renderNutrition: ItemRenderer = (properties) => {
  const { data, width, height, dpi: printerDpi, location, invertColors } = properties;
  const value = data.value as NutritionValue | undefined;
  if (!value) return { warnings: [{ type: WarningType.MissingItemData, details: { location } }] };

  const { nutrition, format, condenseVitamins, useCondensedFont } = value;
  const variant = getTabularVariant(format);
  // This has to stand before the switch, where a tabular format would end up as unknown.
  if (variant) return createTabularPanel(nutrition, variant, properties);
  switch (format) {
    case NutritionFactsFormat.Vertical: {
      // The vertical table gets single values instead of the properties, and here alone the two
      // condensing options are handed on.
      const size = { x: width, y: height };
      const options = { condenseVitamins, useCondensedFont, invertColors };
      return createVerticalTable({ nutrition, size, printerDpi, location, ...options });
    }
    case NutritionFactsFormat.Linear:
    case NutritionFactsFormat.LinearSmall:
      return createLinearDisplay(nutrition, format === NutritionFactsFormat.LinearSmall, properties);
    default:
      return { warnings: [{ type: WarningType.UnknownNutritionFactsFormat, details: { location, format } }] };
  }
};
