import type { ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { Provider, type ProviderProps } from "react-redux";
import { AuthProvider } from "../auth/components/AuthProvider";
import { type AppTheme, lightTheme, PromisePortal, ThemeProvider } from "../components";
import { toGlobalId } from "../core/globalId";
import { EnvironmentProvider } from "../graphql/client";
import { EmployeesContextProvider } from "../people/EmployeesContext";
import { type History, Router } from "../router";

export type Fields = Readonly<Record<string, unknown>>;

export const ana = { id: toGlobalId("Person", "a"), firstName: "Ana", lastName: "Ruiz" };
export const ben = { id: toGlobalId("Person", "b"), firstName: "Ben", lastName: "Adler" };

export interface TestScreen {
  readonly place: HTMLElement;
  readonly history: History;
  /** Draws it again in that theme. */
  readonly show: (theme: AppTheme) => void;
  readonly close: () => void;
}

interface Surroundings {
  readonly store: ProviderProps["store"];
  readonly history: History;
  readonly height: string;
}

/** Draws a screen with all that the application has around it. */
export const drawScreen = (screen: ReactNode, { store, history, height }: Surroundings): TestScreen => {
  const place = document.body.appendChild(document.createElement("div"));
  Object.assign(place.style, { display: "flex", height });
  const root = createRoot(place);
  const show = (theme: AppTheme) => {
    place.style.background = theme.colors.background;
    root.render(
      <Provider store={store}>
        <ThemeProvider value={theme}>
          <Router history={history}>
            <AuthProvider>
              <EnvironmentProvider>
                <EmployeesContextProvider>
                  <PromisePortal.Provider>{screen}</PromisePortal.Provider>
                </EmployeesContextProvider>
              </EnvironmentProvider>
            </AuthProvider>
          </Router>
        </ThemeProvider>
      </Provider>,
    );
  };
  show(lightTheme);
  return {
    place,
    history,
    show,
    close: () => {
      root.unmount();
      document.body.replaceChildren();
    },
  };
};
