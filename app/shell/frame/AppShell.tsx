import { Suspense, useEffect, useMemo, useState } from "react";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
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

const loadMenuDrawer = () => import("./MenuDrawer");
/** Only phones have it. There it is loaded before somebody can ask for it. */
const preloadMenuDrawer = () => attempt("MENU_NOT_PRELOADED", () => afterFirstScreen().then(loadMenuDrawer));

/** Top bar, menu and the present area. On a tablet the menu stands by default, on a phone it opens as a drawer. */
export const AppShell = () => {
  const { isMobile, width } = useDimensions();
  const isMagnified = width < NARROWEST_DEVICE;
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
      // The menu has no place there, and whoever asks for it wants to go elsewhere.
      setFullscreen(false);
    }
  };
  useEffect(() => {
    if (isMobile) void preloadMenuDrawer();
  }, [isMobile]);

  return (
    <FullScreenContext value={context}>
      <View style={[styles.page, isMagnified && SCROLLING]}>
        <TopBar isMenuOpen={hasSideMenu} onMenuPress={pressMenu} />
        <View style={[styles.row, isMagnified && styles.magnified]}>
          {hasSideMenu && <SideMenu areas={areas} />}
          <View style={styles.body}>
            <View role="main" style={styles.area}>
              <Suspense fallback={<Loader delay={300} />}>
                <PreloadContext value={preloadScreens}>
                  <PresentArea areas={areas} />
                </PreloadContext>
              </Suspense>
            </View>
            <Banners />
          </View>
        </View>
      </View>
    </FullScreenContext>
  );
};

/** One that cannot be drawn, or not even brought, leaves the menu as it is. */
const PresentArea = ({ areas }: { readonly areas: readonly ScreenArea[] }) => {
  const path = findRoute(areas, useLocation().pathname)?.route.path;
  return (
    <ErrorBoundary key={path} componentName={path ?? "Areas"}>
      {/* A path without an area, such as one from an older version, leads to the first. */}
      <Routes routes={areas} fallback={<Redirect to={areas[0]?.path ?? SETTINGS_ROOT} />} />
    </ErrorBoundary>
  );
};

const NARROWEST_DEVICE = 300;

/** Only browsers magnify a page. */
const SCROLLING = { overflowY: "auto" } as ViewStyle;

const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 0 },
  row: { flex: 1, flexDirection: "row", minHeight: 0 },
  // Bars and buttons leave an area nothing of so low a window. It is as high as it needs, and the whole page scrolls.
  magnified: { minHeight: 500 },
  body: { flex: 1, minWidth: 0 },
  area: { flex: 1, minHeight: 0 },
});
