/*
 * Shows app bars and bottom banners in several forms. Most handlers do nothing; the "More" button
 * opens and closes a floating menu, whose chosen position is held here.
 */
import { useState } from "react";
import { View } from "react-native";
import { AppBar, FloatingMenu, subInfoBarStyle } from "../../components/AppBar";
import { BottomBanner } from "../../components/BottomBanner";
import { Section } from "../Section";

/**
 * Stands in wherever a bar, banner or menu entry takes a handler but the example has nothing to
 * do.
 */
const noop = () => {};

export const BarExample = () => {
  // Choosing an entry sets only `index`, so the menu stays open until "More" is pressed again.
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  // Kept outside the menu, which is unmounted when it closes, so that the choice is still there
  // when it opens again.
  const [index, setIndex] = useState(0);
  // The box around the menu is 120 high even while empty, so the bars below don't jump when it
  // opens.
  return (
    <>
      <Section title="App bar">
        <AppBar title="Labels" />
        <AppBar
          isBeta
          title="A screen with a rather long title"
          numberOfLines={1}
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
        <AppBar showSearchInit onSearchChanged={noop} title="Search at once" />
        <AppBar title="As high as a sub-information bar" style={subInfoBarStyle} />
      </Section>
      <Section title="Bottom banner">
        <BottomBanner icon="wifi-off" text="You are offline" onPress={noop} />
        <BottomBanner
          icon="bell-outline"
          text="3 unread announcements"
          backgroundColor="#0078C8"
          textColor="#FFFFFF"
          onPress={noop}
        />
      </Section>
    </>
  );
};
