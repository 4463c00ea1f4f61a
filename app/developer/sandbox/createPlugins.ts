import { controlsPlugin } from "./controls/controlsPlugin";
import { docsPlugin } from "./docs/docsPlugin";
import { MarkdownView } from "./markdown/MarkdownView";
import { backdropPlugin } from "./plugins/backdrop/backdropPlugin";
import { gridPlugin } from "./plugins/grid/gridPlugin";
import type { ThemeChoice } from "./plugins/themes/ThemesContext";
import { themesPlugin } from "./plugins/themes/themesPlugin";
import type { SandboxPlugin } from "./types";

/** Without a theme, the sandbox begins with the device's. */
export const createPlugins = (initialTheme?: ThemeChoice): readonly SandboxPlugin[] => [
  controlsPlugin,
  gridPlugin,
  backdropPlugin,
  docsPlugin.configure({ renderer: MarkdownView }),
  themesPlugin.configure({ initialTheme }),
];
