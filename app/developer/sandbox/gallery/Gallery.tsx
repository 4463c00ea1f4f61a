/*
 * Wraps the sandbox in what its samples need outside the app: a Redux store, the GraphQL
 * environment and a Toaster. The Toaster stands beside the sandbox but under the same store, so
 * toasts dispatched by a sample can appear.
 */
import { Provider } from "react-redux";
import { useDimensions } from "../../../components/theme";
import { Toaster } from "../../../components/Toaster";
import { EnvironmentProvider } from "../../../graphql/client";
import { createPlugins } from "../createPlugins";
import type { ThemeChoice } from "../plugins/themes/ThemesContext";
import { SandboxRoot } from "../SandboxRoot";
import type { ActiveComponent, SandboxEntry } from "../types";
import { store } from "./store";

interface Props {
  readonly components: readonly SandboxEntry[];
  readonly initialComponent?: ActiveComponent;
  readonly initialTheme?: ThemeChoice;
}

/** The sandbox as a page of its own. Controls get nothing from the device or a server here. */
export const Gallery = ({ initialTheme, ...rest }: Props) => {
  const { isMobile } = useDimensions();
  // A given theme wins. Otherwise small screens start with light alone, as two panes side by side
  // need room.
  const plugins = createPlugins(initialTheme ?? (isMobile ? "light" : "both"));
  return (
    <Provider store={store}>
      <EnvironmentProvider>
        <SandboxRoot {...rest} plugins={plugins} />
        <Toaster />
      </EnvironmentProvider>
    </Provider>
  );
};
