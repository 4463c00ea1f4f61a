/*
 * Lists the sandbox's plugins. The docs plugin gets its Markdown renderer through `configure`; the
 * others go in as they are.
 */
import { controlsPlugin } from "./controls/controlsPlugin";
import { docsPlugin } from "./docs/docsPlugin";
import { MarkdownView } from "./markdown/MarkdownView";
import { backdropPlugin } from "./plugins/backdrop/backdropPlugin";
import { gridPlugin } from "./plugins/grid/gridPlugin";

export const PLUGINS = [
  controlsPlugin,
  gridPlugin,
  backdropPlugin,
  docsPlugin.configure({ renderer: MarkdownView }),
];
