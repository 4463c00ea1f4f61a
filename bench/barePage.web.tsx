import { createElement, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { sqlite } from "../app/platform/sqlite";

/** An element or a text of the application's first screen, recorded to be drawn again without the application. */
export type Drawn =
  | string
  | {
      readonly name: string;
      readonly attributes: Readonly<Record<string, unknown>>;
      readonly children: readonly Drawn[];
    };

export interface Content {
  readonly css: string;
  readonly drawn: readonly Drawn[];
}

const draw = (drawn: Drawn): ReactNode =>
  typeof drawn === "string"
    ? drawn
    : createElement(drawn.name, drawn.attributes, ...drawn.children.map(draw));

// The least that a page with a local database needs: the engine, React and one reading. All that the page shows is in
// one row.
const database = await sqlite.open("page.db");

declare global {
  /** Stores what the page shows from its next visit on. */
  function keepContent(content: string): Promise<unknown>;
}
globalThis.keepContent = (content) =>
  database.batch([
    ["CREATE TABLE IF NOT EXISTS Page (id INTEGER PRIMARY KEY, content TEXT)"],
    ["REPLACE INTO Page VALUES (1, ?)", [content]],
  ]);

const root = document.querySelector("#root");
const [answer] = await database.batch([["SELECT content FROM Page WHERE id = 1"]]).catch(() => []);
const content = answer?.rows[0]?.content;
if (root && content) {
  const { css, drawn } = JSON.parse(String(content)) as Content;
  createRoot(root).render([<style key="css">{css}</style>, ...drawn.map(draw)]);
}
