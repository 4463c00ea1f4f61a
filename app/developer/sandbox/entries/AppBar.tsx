/*
 * Shows app bars with different sets of props below one another: a plain one, one that begins with
 * its search open, one with another height, and one with everything at once. The last has a button
 * that opens a floating menu.
 */
import { useState } from "react";
import { View } from "react-native";
import { AppBar, FloatingMenu, subInfoBarStyle } from "../../../components/AppBar";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const noop = () => {};

const States = () => {
  // The button alone opens and closes the menu here; choosing a row only moves the index. The box
  // around the menu has a fixed height, so the page keeps its length in both cases.
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const [index, setIndex] = useState(0);
  return (
    <SamplePage>
      <AppBar title="Labels" />
      <AppBar showSearchInit onSearchChanged={noop} title="Search at once" />
      <AppBar title="As high as a sub-information bar" style={subInfoBarStyle} />
      <View>
        <AppBar
          isBeta
          title="A screen with a rather long title"
          onBackButtonPressed={noop}
          onSearchChanged={noop}
        >
          <AppBar.ActionButton iconName="plus" accessibilityLabel="Add" onPress={noop} />
          <AppBar.ActionButton
            iconName="dots-vertical"
            accessibilityLabel="More"
            onPress={() => setIsMenuOpen(!isMenuOpen)}
          />
        </AppBar>
        <View style={{ height: 120 }}>
          {isMenuOpen && (
            <FloatingMenu
              menuIndex={index}
              setMenuItemIndex={(chosen) => setIndex(chosen)}
              menuConfig={["By name", "By date"].map((menuText) => ({ menuText, onPress: noop }))}
            />
          )}
        </View>
      </View>
    </SamplePage>
  );
};

const appBar: SandboxEntry = { name: "AppBar", components: { States } };

export default appBar;
