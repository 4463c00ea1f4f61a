import { type ReactNode, type RefObject, useEffect, useRef, useState } from "react";
import {
  type KeyDownEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { t } from "../../core/translator";
import { moveFocus } from "../focus";
import { DialogFrame, Shade } from "../portal/Layer";
import { showChosen } from "../showChosen";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { MenuItem } from "./MenuItem";

interface Props {
  readonly visible: boolean;
  readonly onDismiss: () => void;
  /** What the menu belongs to, usually the button that opens it. */
  readonly anchor: ReactNode;
  readonly accessibilityLabel: string;
  readonly overlayAccessibilityLabel?: string;
  readonly contentStyle?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** A menu beside its anchor. */
const ContextMenuFrame = ({ visible, anchor, ...menu }: Props) => {
  const place = useRef<ViewInstance>(null);
  return (
    <>
      <View ref={place} collapsable={false}>
        {anchor}
      </View>
      {visible && <OpenMenu {...menu} place={place} />}
    </>
  );
};

interface OpenMenuProps extends Omit<Props, "anchor" | "visible"> {
  readonly place: RefObject<ViewInstance | null>;
}

/** The room around the anchor. */
interface Surroundings {
  readonly across: ViewStyle;
  readonly above: number;
  readonly below: number;
  readonly screenHeight: number;
}

const GAP = 4;
/** With less room than this a menu that needs more is hard to use, as on a phone that lies on its side. */
const LEAST_ROOM = 280;

/** Below the anchor where the menu fits, or else on the side that has more room. */
const findPlace = (
  { across, above, below, screenHeight }: Surroundings,
  contentHeight: number,
): ViewStyle => {
  const isBelow = below >= contentHeight || below >= above;
  const room = isBelow ? below : above;
  // With too little room on both sides, the menu covers its anchor and may be as high as the screen.
  if (room < Math.min(contentHeight, LEAST_ROOM))
    return { ...across, maxHeight: screenHeight - 2 * GAP, [isBelow ? "bottom" : "top"]: GAP };
  return { ...across, maxHeight: room, [isBelow ? "top" : "bottom"]: screenHeight - room - GAP };
};

const ARROWS: Readonly<Record<string, 1 | -1>> = { ArrowDown: 1, ArrowUp: -1 };

const OpenMenu = ({
  place,
  onDismiss,
  accessibilityLabel,
  overlayAccessibilityLabel = t("Close menu"),
  contentStyle,
  children,
}: OpenMenuProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const screen = useRef<ViewInstance>(null);
  const menu = useRef<ViewInstance>(null);
  const [surroundings, setSurroundings] = useState<Surroundings>();
  const [contentHeight, setContentHeight] = useState(0);
  const isPlaced = contentHeight > 0;
  useEffect(() => {
    if (isPlaced) showChosen(menu.current);
  }, [isPlaced]);

  // Called when the menu's own layer is drawn. For a menu that is open from the start, that is after this component.
  const lookAround = () =>
    place.current?.measureInWindow((x, y, width, height) =>
      screen.current?.measureInWindow((screenX, screenY, screenWidth, screenHeight) => {
        const [left, top] = [x - screenX, y - screenY];
        const [right, bottom] = [screenWidth - left - width, screenHeight - top - height];
        const across = left < right ? { left: Math.max(left, GAP) } : { right: Math.max(right, GAP) };
        setSurroundings({ across, above: top - 2 * GAP, below: bottom - 2 * GAP, screenHeight });
      }),
    );

  const moveByKey = (event: KeyDownEvent) => {
    const step = ARROWS[event.nativeEvent.key];
    if (!step) return;
    event.preventDefault();
    moveFocus(menu.current, step);
  };
  return (
    <DialogFrame accessibilityLabel={accessibilityLabel} onDismiss={onDismiss} onKeyDown={moveByKey}>
      <View ref={screen} collapsable={false} onLayout={lookAround} style={StyleSheet.absoluteFill}>
        <Shade accessibilityLabel={overlayAccessibilityLabel} onPress={onDismiss} style={styles.clear} />
        {surroundings && (
          <View
            ref={menu}
            role="menu"
            style={[
              styles.menu,
              findPlace(surroundings, contentHeight),
              // Out of sight until its height is known, which decides where it stands.
              !isPlaced && styles.measured,
              contentStyle,
            ]}
          >
            <ScrollView
              onContentSizeChange={(_, height) => setContentHeight(height)}
              contentContainerStyle={styles.items}
            >
              {children}
            </ScrollView>
          </View>
        )}
      </View>
    </DialogFrame>
  );
};

export const ContextMenu = Object.assign(ContextMenuFrame, { Item: MenuItem });

const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    clear: { backgroundColor: "transparent" },
    menu: {
      position: "absolute",
      minWidth: 200,
      maxWidth: 320,
      overflow: "hidden",
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: dark ? colors.gray100 : colors.surface,
      ...RAISED,
      boxShadow: "0 4px 20px #00000033",
    },
    measured: { opacity: 0 },
    items: { paddingVertical: 8 },
  });
