/*
 * Starts the application when the module is loaded and draws its outermost frame. Handlers for
 * uncaught errors and unsupported versions are registered first, then the history and the store
 * are made and startup is dispatched, all before App is rendered for the first time. The store and
 * the Router get the same history, so both follow one route. App nests the providers around the
 * frame, its watchers and the toaster.
 */
import { useEffect } from "react";
import { StatusBar, useColorScheme } from "react-native";
import { Provider } from "react-redux";
import { PromisePortal, ThemeProvider, Toaster, darkTheme, lightTheme } from "../components";
import { AppMon } from "../core/application/appMon";
import { attempt } from "../core/async/attempt";
import { setAppLanguage } from "../core/languages";
import { ErrorBoundary } from "../crash/ErrorBoundary";
import { TarvoUpdateContainer } from "../device/components/TarvoUpdateContainer";
import { useCheckisTarvo } from "../device/kiosk/useCheckisTarvo";
import { EnvironmentProvider } from "../graphql/client";
import { onUnsupportedAppVersion } from "../http";
import { AnnouncementsContextProvider } from "../logbook/announcements/AnnouncementsProvider";
import { restart } from "../platform/restart";
import { SafeArea } from "../platform/safeArea";
import { screen } from "../platform/screen";
import { Router, createHistory } from "../router";
import { startup } from "../state/startup";
import { ActivityArea } from "./frame/ActivityArea";
import { AppFrame } from "./frame/AppFrame";
import { configurePushNotifications } from "./push/configure";
import { configureStore } from "./store/configureStore";
import { onUncaughtError } from "./store/uncaughtError";
import { KeepAwake } from "./watchers/KeepAwake";
import { LabelPageContainer } from "./watchers/LabelPageContainer";
import { SystemManagementContainer } from "./watchers/SystemManagementContainer";

// The dialog is imported only when an error occurs. Importing or showing it can fail as well, so
// this runs inside attempt under a name of its own.
onUncaughtError((error) => {
  void attempt("ALERT_NOT_SHOWN", async () => {
    const { UncaughtErrorAlert } = await import("./frame/UncaughtErrorAlert");
    PromisePortal.showPortal(UncaughtErrorAlert, { error });
  });
});

// Can be called at any time after launch, also from outside React, which is why the modal is
// opened through PromisePortal itself and not through a hook.
onUnsupportedAppVersion(() => {
  void attempt("UPDATE_NOT_OFFERED", async () => {
    const { UpdateAppModal } = await import("./frame/UpdateAppModal");
    PromisePortal.showPortal(UpdateAppModal);
  });
});

// Not awaited, so the launch goes on while the language is being set.
void setAppLanguage();
configurePushNotifications();

/**
 * firstRoute subscribes right after this, before the store exists and startup is dispatched, so
 * that it does not miss a route set by them.
 */
const history = createHistory();
/** Settles with the first route, before which there is nothing to draw. */
export const firstRoute = new Promise<void>((resolve) => void history.listen(() => resolve()));
const store = configureStore(history);
// Started here, so that files are read while the first screen is prepared.
store.dispatch(startup());

export const App = () => {
  // The empty dependency list makes this run once, after the first render is committed, so the
  // splash screen gives way to something already drawn.
  useEffect(() => {
    screen.hideSplash();
    AppMon.setDelayFromAppStart("splashDismissedDelay");
  }, []);
  // The status bar is hidden only when this is exactly true, so it stays visible for any other
  // value.
  const isKiosk = useCheckisTarvo();
  // Without a reported color scheme the light theme is used.
  const theme = useColorScheme() === "dark" ? darkTheme : lightTheme;
  return (
    <Provider store={store}>
      <Router history={history}>
        <EnvironmentProvider>
          <ThemeProvider value={theme}>
            {/* An error this far up would come again if it was only drawn again, so the application restarts. */}
            <ErrorBoundary componentName="App" onReset={() => restart.restart()}>
              <StatusBar
                barStyle={theme.dark ? "light-content" : "dark-content"}
                hidden={isKiosk === true}
                animated
              />
              <SafeArea isPage style={{ flex: 1, backgroundColor: theme.colors.surface }}>
                <ActivityArea>
                  <AnnouncementsContextProvider>
                    <PromisePortal.Provider>
                      <AppFrame />
                      <TarvoUpdateContainer />
                      <SystemManagementContainer />
                      <KeepAwake />
                      <LabelPageContainer />
                    </PromisePortal.Provider>
                  </AnnouncementsContextProvider>
                  <Toaster />
                </ActivityArea>
              </SafeArea>
            </ErrorBoundary>
          </ThemeProvider>
        </EnvironmentProvider>
      </Router>
    </Provider>
  );
};
