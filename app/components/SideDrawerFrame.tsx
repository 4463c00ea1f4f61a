import { type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { rememberFocus } from "./focus";
import { IconButton } from "./IconButton";
import { Heading } from "./Text";
import { type AppTheme, layoutMetrics, useDimensions, useDynamicStyleSheet } from "./theme";

/** The pane that a phone shows. */
const RESPONSIVE_STATES = { SHOW_DRAWER: "SHOW_DRAWER", SHOW_CONTENT: "SHOW_CONTENT" } as const;

interface Panes {
  /** The column at the side. */
  readonly drawer: ReactNode;
  readonly content: ReactNode;
}

interface Props extends Panes {
  readonly responsiveState?: keyof typeof RESPONSIVE_STATES;
  /** A way back from the content to the column, titled by what is open. */
  readonly backButtonConfig?: {
    readonly text: string;
    readonly onPress: () => void;
    /** Shows the way back on wide screens too, where both panes are visible. */
    readonly alwaysShow?: boolean;
  };
}

/** A column and beside it what is open of it. A phone shows one of the two. */
export const SideDrawerFrame = ({
  drawer,
  content,
  responsiveState = RESPONSIVE_STATES.SHOW_DRAWER,
  backButtonConfig,
}: Props) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const showsContent = responsiveState === RESPONSIVE_STATES.SHOW_CONTENT;
  const isColumnHidden = isMobile && showsContent;
  const returnFocus = useRef<() => void>(undefined);
  // A layout effect runs before the browser takes the focus from what was pressed in the column.
  useLayoutEffect(() => {
    if (isColumnHidden) returnFocus.current = rememberFocus();
  }, [isColumnHidden]);
  useEffect(() => {
    if (showsContent) return;
    returnFocus.current?.();
    returnFocus.current = undefined;
  }, [showsContent]);
  return (
    <View style={styles.frame}>
      {/* The column keeps its place while it is out of sight. */}
      <View style={[isMobile ? styles.pane : styles.column, isColumnHidden && styles.hidden]}>{drawer}</View>
      {(showsContent || !isMobile) && (
        <View style={styles.pane}>
          {backButtonConfig && (isMobile || backButtonConfig.alwaysShow) && (
            <View style={styles.bar}>
              <IconButton
                iconName="arrow-left"
                accessibilityLabel={t("Go back")}
                onPress={backButtonConfig.onPress}
              />
              {/* As in an `AppBar`. The back button beside it does the same for the keyboard. */}
              <Pressable tabIndex={-1} onPress={backButtonConfig.onPress} style={styles.title}>
                <Heading variant="h6" numberOfLines={1}>
                  {backButtonConfig.text}
                </Heading>
              </Pressable>
            </View>
          )}
          {content}
        </View>
      )}
    </View>
  );
};

interface ResponsiveProps extends Panes {
  readonly selectedItemId?: string | null;
}

/** Shows the content on a phone while something is selected. */
export const ResponsiveSideDrawerFrame = ({ selectedItemId, ...panes }: ResponsiveProps) => (
  <SideDrawerFrame {...panes} responsiveState={selectedItemId ? "SHOW_CONTENT" : "SHOW_DRAWER"} />
);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    frame: { flex: 1, flexDirection: "row" },
    column: {
      width: "36%",
      minWidth: 280,
      maxWidth: layoutMetrics.sideDrawerWidth,
      borderRightWidth: 1,
      borderRightColor: colors.divider,
    },
    pane: { flex: 1, minWidth: 0 },
    hidden: { display: "none" },
    bar: {
      minHeight: layoutMetrics.topInfoBarHeight,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingHorizontal: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    title: { flex: 1, minWidth: 0, alignSelf: "stretch", justifyContent: "center" },
  });
