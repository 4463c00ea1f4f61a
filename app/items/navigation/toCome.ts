import type { PathPattern } from "../../router";
import { CREATE } from "./paths";

/** Screens that are still to come. No control leads to them; old links do, and are told. */
export const TO_COME: readonly PathPattern[] = [{ path: CREATE, exact: true }];
