/*
 * Builds the input that names an operation's location by its global id.
 */
import { getContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";

interface ModeInput {
  readonly mode: "LOCATION";
  readonly id: string;
}

/** Names the location that an operation works for. */
export const modeOf = (locationId: string | null): ModeInput => ({
  mode: "LOCATION",
  id: toGlobalId("Location", locationId ?? ""),
});

/**
 * Reads the context anew at each call, so it follows a change of location.
 */
export const getCurrentModeInput = (): ModeInput => modeOf(getContextInfo().locationId);
