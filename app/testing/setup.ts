import { inject, vi } from "vitest";
import { moveToMorning } from "./clock";

declare module "vitest" {
  interface ProvidedContext {
    /** Milliseconds until something that should happen is given up. */
    readonly patience: number;
  }
}

moveToMorning();

// It knows no setting for its own limit, which is one second.
const { waitFor } = vi;
vi.waitFor = (check) => waitFor(check, { timeout: inject("patience") });
