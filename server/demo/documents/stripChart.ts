import { idOf } from "../../../app/core/uuid";
import { readInlined } from "./inlined";
import png from "./stripChart.png?inline";

// The colours of a sanitizer test strip, as a picture that every device can show.

export const stripChartId = idOf("picture", "Sanitizer test strip");
export const stripChartSize = { width: 640, height: 200 };
export const readStripChart = () => readInlined(png);
