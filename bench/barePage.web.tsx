import { createElement, type ReactNode } from "react";
import { createRoot } from "react-dom/client";

/** An element of a page that was drawn before, or a text in it. */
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

const root = document.querySelector("#root");
const content = localStorage.getItem("content");
if (root && content) {
  const { css, drawn } = JSON.parse(content) as Content;
  createRoot(root).render([<style key="css">{css}</style>, ...drawn.map(draw)]);
}
