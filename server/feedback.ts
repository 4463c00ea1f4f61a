import { appendFile } from "node:fs/promises";
import { join } from "node:path";
import { feedbackForm } from "../app/core/constants";
import type { Routes } from "./http/call";

export const feedbackFile = (dataDir: string): string => join(dataDir, "feedback.jsonl");

/** The maker's form: each feedback is one line, by the names of the form's own fields. */
export const feedbackRoutes = (dataDir: string): Routes => ({
  async [`POST ${feedbackForm}`]({ query }) {
    await appendFile(feedbackFile(dataDir), `${JSON.stringify(Object.fromEntries(query))}\n`);
    return { body: {} };
  },
});
