/*
 * Checks which groups a query leaves and which of their components are listed, with each result
 * reduced to titles and names.
 */
import { expect, test } from "vitest";
import type { SandboxEntry } from "../types";
import { findEntries } from "./findEntries";

const Sample = () => null;
/**
 * "States" lacks the name of its group, which shows that components are matched by their own
 * names.
 */
const ENTRIES: readonly SandboxEntry[] = [
  { name: "Badge", components: { BadgeSandbox: Sample, States: Sample } },
  { name: "Loader", components: { Loader: Sample, "Loader Progressive": Sample } },
];

test.each([
  ["", { Badge: ["BadgeSandbox", "States"], Loader: ["Loader", "Loader Progressive"] }],
  ["SANDBOX", { Badge: ["BadgeSandbox"] }],
  ["progressive", { Loader: ["Loader Progressive"] }],
  // Matches across the names of the group and the component.
  ["sandbox st", { Badge: [] }],
  ["nothing", {}],
])("%j finds %o", (query, found) =>
  expect(
    Object.fromEntries(
      findEntries(ENTRIES, query).map(({ title, subItems }) => [title, subItems.map(({ name }) => name)]),
    ),
  ).toEqual(found),
);
