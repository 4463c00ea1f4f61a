import type { State } from "../../core/store/state";
import type { PrinterFields } from "../printers/PrinterFields";
import { selectProfileByIdOrSize } from "../state/printerLabelSizes";
import { convertSeparationToMediaType } from "./labelFormat";

/** Speed, darkness and media type as the printer's stock wants them, else as the printer is set. */
export const selectPrintSettings = (state: State, { configuration = {} }: PrinterFields) => {
  const { mediaProfile, labelSize, speed, darkness, separation } = configuration;
  const stock = selectProfileByIdOrSize(state, mediaProfile) ?? selectProfileByIdOrSize(state, labelSize);
  return {
    printSpeed: stock?.printSpeed || speed,
    printDarkness: stock?.printDarkness || darkness,
    mediaType: convertSeparationToMediaType(stock?.separation || separation),
  };
};
