import { memo, useEffect, useEffectEvent, useRef } from "react";
import { Pressable, ScrollView, type ScrollViewInstance, StyleSheet, View } from "react-native";
import {
  FOCUS_RING_INSIDE,
  HOLDABLE,
  Icon,
  Text,
  TEXT_SCALE,
  type AppTheme,
  layoutMetrics,
  useAppTheme,
  useDimensions,
  useDynamicStyleSheet,
} from "../../components";
import type { ScreenArea } from "../../components/Area";
import { motion } from "../../components/theme/motion";
import { t } from "../../core/translator";
import { AreaBadge } from "./AreaBadge";
import { MenuLogo } from "./MenuLogo";
import { type AreaMenuRow, useAreaMenu } from "./useAreaMenu";

/** Darker than a light screen and lighter than a dark one, so that it stands apart from both. */
export const getMenuBackground = ({ dark, colors }: AppTheme): string =>
  dark ? colors.gray100 : colors.black2;

/** Longer words don't fit into the menu at its usual size. */
const LONG_WORD = /\S{10}/;

/** How many rows are visible above the present area when the menu scrolls to it as it opens. */
const ROWS_ABOVE = 3;

/** The menu beside the areas, where there is room for it. */
export const SideMenu = ({ areas }: { readonly areas: readonly ScreenArea[] }) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { rows, selected } = useAreaMenu(areas);
  const { height } = useDimensions();
  const scroll = useRef<ScrollViewInstance>(null);
  const showSelected = useEffectEvent(() => {
    const { topInfoBarHeight, sideMenuRowHeight } = layoutMetrics;
    const place = rows.findIndex((row) => row === selected);
    // Scrolls only if needed, since it makes the browser lay out the whole page at once.
    if ((place + 1) * sideMenuRowHeight > height - topInfoBarHeight)
      scroll.current?.scrollTo({ y: (place - ROWS_ABOVE) * sideMenuRowHeight, animated: false });
  });
  // Only at first: later, people scroll themselves.
  useEffect(() => showSelected(), []);
  return (
    <View role="navigation" style={styles.menu}>
      <ScrollView
        ref={scroll}
        bounces={false}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.rows}
        style={DARK}
      >
        {rows.map((row) => (
          <Row key={row.path} row={row} title={row.title()} isSelected={row === selected} />
        ))}
        <MenuLogo size={58} color={colors.black5} />
      </ScrollView>
    </View>
  );
};

// The menu is black in every theme, and the shade of what scrolls has to be seen on it.
const DARK = { colorScheme: "dark" } as object;

interface RowProps {
  readonly row: AreaMenuRow;
  readonly title: string;
  readonly isSelected: boolean;
}

const Row = memo(({ row, title, isSelected }: RowProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const color = isSelected ? colors.primary : colors.white1;
  return (
    <View>
      <Pressable
        role="link"
        aria-label={t("%{title} Tab", { title })}
        aria-current={isSelected ? "page" : undefined}
        onPress={row.open}
        onLongPress={row.openSecret}
        style={({ pressed }) => [
          styles.row,
          row.openSecret && HOLDABLE,
          isSelected && styles.selected,
          pressed && styles.pressed,
        ]}
      >
        <Icon name={row.icon} size={layoutMetrics.icon.xlg} color={color} />
        <Text
          numberOfLines={2}
          variant="caption"
          style={[styles.title, LONG_WORD.test(title) && styles.longTitle, { color }]}
        >
          {title}
        </Text>
      </Pressable>
      {/* Outside of the link, whose accessible name would replace it. */}
      <View style={styles.badge}>
        <AreaBadge badge={row.badge} isSmallDevice={false} />
      </View>
    </View>
  );
});

const sheet = (theme: AppTheme) =>
  StyleSheet.create({
    menu: {
      width: layoutMetrics.sideMenuWidth,
      backgroundColor: getMenuBackground(theme),
      ...motion({
        animationKeyframes: {
          "0%": { transform: `translateX(-${layoutMetrics.sideMenuWidth}px)` },
          "100%": { transform: "translateX(0)" },
        },
        animationDuration: "100ms",
        animationTimingFunction: "ease-in",
      }),
    },
    rows: { flexGrow: 1 },
    row: {
      width: layoutMetrics.sideMenuWidth,
      height: layoutMetrics.sideMenuRowHeight,
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      paddingHorizontal: 2,
      ...FOCUS_RING_INSIDE,
    },
    selected: { backgroundColor: theme.colors.background },
    pressed: { opacity: 0.8 },
    title: { fontWeight: "700", letterSpacing: 0, textAlign: "center" },
    longTitle: { fontSize: 11 * TEXT_SCALE, letterSpacing: -0.2 },
    badge: { position: "absolute", inset: 0, pointerEvents: "none" },
  });
