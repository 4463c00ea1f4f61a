import { Suspense, useEffect, useMemo, useState } from "react";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
import { Screens } from "../../auth/components/Screens";
import { Loader, useDimensions, usePromisePortal } from "../../components";
import type { ScreenArea } from "../../components/Area";
import { FullScreenContext } from "../../components/fullScreen";
import { openOrTell } from "../../components/openOrTell";
import { attempt } from "../../core/async/attempt";
import { afterFirstScreen } from "../../core/async/firstScreen";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { findRoute, PreloadContext, Redirect, Routes, useLocation } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectOfferedAreas } from "../areas";
import { Banners } from "../banners/Banners";
import { preloadScreens } from "./preloadScreens";
import { SideMenu } from "./SideMenu";
import { TopBar } from "./TopBar";
import { useKeptHeight } from "./useKeptHeight";

const loadMenuDrawer = () => import("./MenuDrawer");
/** Loads the menu of phones after the first screen, before somebody asks for it. */
const preloadMenuDrawer = () => attempt("MENU_NOT_PRELOADED", () => afterFirstScreen().then(loadMenuDrawer));

/** Draws the top bar, the menu and the present area. A tablet has a side menu, a phone a drawer. */
export const AppShell = () => {
  const { isMobile, width } = useDimensions();
  const isMagnified = width < NARROWEST_DEVICE;
  const keptHeight = useKeptHeight();
  const isLow = keptHeight !== undefined;
  const { showPortal } = usePromisePortal();
  const [isMenuHidden, setIsMenuHidden] = useState(false);
  const [fullscreen, setFullscreen] = useState(false);
  const context = useMemo(() => ({ fullscreen, setFullscreen }), [fullscreen]);
  const areas = useSelector(selectOfferedAreas, shallowEqual);
  const hasSideMenu = !isMobile && !isMenuHidden && !fullscreen;
  const showMenuDrawer = async () => {
    const { MenuDrawer } = await loadMenuDrawer();
    showPortal(MenuDrawer, { areas });
  };
  const pressMenu = () => {
    if (isMobile) void openOrTell(showMenuDrawer);
    else {
      setIsMenuHidden(hasSideMenu);
      // Leaves the full screen, which has no room for a menu.
      setFullscreen(false);
    }
  };
  useEffect(() => {
    if (isMobile) void preloadMenuDrawer();
  }, [isMobile]);

  return (
    <FullScreenContext value={context}>
      <View style={[styles.window, (isMagnified || isLow) && SCROLLING, isLow && AROUND_FIELD]}>
        <View style={[styles.page, { minHeight: keptHeight }]}>
          <TopBar isMenuOpen={hasSideMenu} onMenuPress={pressMenu} />
          <View style={[styles.row, isMagnified && styles.magnified]}>
            {hasSideMenu && <SideMenu areas={areas} />}
            <View style={styles.body}>
              <View role="main" style={styles.area}>
                <Screens>
                  <Suspense fallback={<Loader delay={300} />}>
                    <PreloadContext value={preloadScreens}>
                      <PresentArea areas={areas} />
                    </PreloadContext>
                  </Suspense>
                </Screens>
              </View>
              <Banners />
            </View>
          </View>
        </View>
      </View>
    </FullScreenContext>
  );
};

/** The present area. If it can't be drawn or loaded, the menu is still there. */
const PresentArea = ({ areas }: { readonly areas: readonly ScreenArea[] }) => {
  const path = findRoute(areas, useLocation().pathname)?.route.path;
  return (
    <ErrorBoundary key={path} componentName={path ?? "Areas"}>
      {/* Unknown paths, such as those of an older version, lead to the first area. */}
      <Routes routes={areas} fallback={<Redirect to={areas[0]?.path ?? SETTINGS_ROOT} />} />
    </ErrorBoundary>
  );
};

const NARROWEST_DEVICE = 300;

/** Only browsers can magnify a page, so the value exists only there. */
const SCROLLING = { overflowY: "auto" } as ViewStyle;
/** Above a field its name is in sight, too, and below it what a search finds or the button that saves. */
const AROUND_FIELD = { scrollPaddingBlock: "25% 50%" } as ViewStyle;

const styles = StyleSheet.create({
  window: { flex: 1, minHeight: 0 },
  page: { flex: 1 },
  row: { flex: 1, flexDirection: "row", minHeight: 0 },
  // In a strongly magnified page, bars and buttons would leave no room for the area. It keeps this height, and the page
  // scrolls.
  magnified: { minHeight: 500 },
  body: { flex: 1, minWidth: 0 },
  area: { flex: 1, minHeight: 0 },
});
