import { vi } from "vitest";
import type { LocalOperation, LocalResult } from "..";

/** Answered by the test. */
export const executeLocal = vi.fn<(operation: LocalOperation) => Promise<LocalResult>>();
