import { Suspense, createContext, useContext, useEffect, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Loader, useDimensions, usePromisePortal } from "../../components";
import { Routes, useHistory } from "../router";
import { getRoutes } from "./areas";
import { MenuDrawer } from "./MenuDrawer";
import { SideMenu } from "./SideMenu";
import { TopBar } from "./TopBar";

interface ShellContext {
  readonly fullscreen: boolean;
  readonly setFullscreen: (fullscreen: boolean) => void;
}

const Context = createContext<ShellContext>({ fullscreen: false, setFullscreen: () => {} });

/** For screens that want the room of the side menu. */
export const useAppShell = (): ShellContext => useContext(Context);

/** Top bar, menu and the present area. On a tablet the menu stands by default, on a phone it opens as a drawer. */
export const AppShell = () => {
  const { isMobile } = useDimensions();
  const { showPortal } = usePromisePortal();
  const [isMenuHidden, setIsMenuHidden] = useState(false);
  const [fullscreen, setFullscreen] = useState(false);
  const context = useMemo(() => ({ fullscreen, setFullscreen }), [fullscreen]);
  const areas = getRoutes();
  const hasSideMenu = !isMobile && !isMenuHidden && !fullscreen;
  const pressMenu = () => (isMobile ? showPortal(MenuDrawer, { areas }) : setIsMenuHidden(hasSideMenu));

  return (
    <Context value={context}>
      <TopBar isMenuOpen={hasSideMenu} onMenuPress={pressMenu} />
      <View style={styles.row}>
        {hasSideMenu && <SideMenu areas={areas} />}
        <View role="main" style={styles.body}>
          <Suspense fallback={<Loader delay={300} />}>
            <Routes routes={areas} fallback={areas[0] && <Forward to={areas[0].path} />} />
          </Suspense>
        </View>
      </View>
    </Context>
  );
};

/** A path without an area, such as one from an older version, leads to the first. */
const Forward = ({ to }: { readonly to: string }) => {
  const history = useHistory();
  useEffect(() => history.replace(to), [history, to]);
  return null;
};

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row" },
  body: { flex: 1, minWidth: 0 },
});
