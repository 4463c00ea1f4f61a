/*
 * Paths of the tools, all below the root of the area, so moving the root moves them along.
 */
import { TOOLS_ROOT } from "../router/paths";

export const TEMPERATURE_PATH = `${TOOLS_ROOT}/temperature`;
export const CALCULATOR_PATH = `${TOOLS_ROOT}/calculator`;
export const QR_CODES_PATH = `${TOOLS_ROOT}/qrCodes`;
export const WEATHER_PATH = `${TOOLS_ROOT}/weather`;
export const NETWORK_TEST_PATH = `${TOOLS_ROOT}/networkTest`;
export const WEIGHT_SCALE_PATH = `${TOOLS_ROOT}/weightScale`;
