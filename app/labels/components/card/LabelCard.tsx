import { useState } from "react";
import { type KeyDownEvent, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  layoutMetrics,
  RAISED_CONTROL,
  TEXT_SCALE,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { ResolveUriImage } from "../../../components/image/ResolveUriImage";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "../../../printers/components/status/PrinterStatusIcon";
import { getStatusSummary } from "../../../printers/statusTexts";
import type { Preferences } from "../../../state/settings/preferences";
import { checkIsLowContrast } from "./colors";
import { useUnseenTaps } from "./useUnseenTaps";

export type LabelCardSize = Preferences["labels"]["cardSize"];

const SMALL_CARD_HEIGHT = 136;
const LARGE_CARD_HEIGHT = 190;
export const getCardHeight = (size: LabelCardSize): number =>
  (size === "large" ? LARGE_CARD_HEIGHT : SMALL_CARD_HEIGHT) * TEXT_SCALE;
/** A small tile shows names with more letters in smaller ones: cut off, two of them could read the same. */
const LONG_NAME = 24;

interface Props {
  readonly text: string;
  /** Six hex digits. */
  readonly categoryColor: string;
  readonly imageUri?: string | null;
  /** Marks a tile that prints several labels with one tap. */
  readonly isBatchLabel?: boolean;
  /** Marks a label that asks for something before it is printed. */
  readonly requiresInput?: boolean;
  readonly labelCardSize: LabelCardSize;
  /** The size of the label's paper. */
  readonly labelSize?: string;
  /** The status of the printer that would print the label. */
  readonly printerStatus?: PrinterStatus | null;
  readonly onPress: () => void;
  readonly onLongPress: () => void;
}

/** The types of React Native lack this attribute. */
const LONG_PRESS_KEY = { "aria-keyshortcuts": "Shift+Enter" };

const PRINTABLE: readonly unknown[] = [PrinterStatus.READY, PrinterStatus.PRINTER_PAUSED];

/** The tile of a label or batch. It can be tapped even if the printer isn't ready: then people learn why. */
export const LabelCard = ({
  text,
  categoryColor,
  imageUri,
  isBatchLabel = false,
  requiresInput = false,
  labelCardSize,
  labelSize,
  printerStatus,
  onPress,
  onLongPress,
}: Props) => {
  // The picture may not be on the device yet.
  const [missingUri, setMissingUri] = useState<string | null>();
  const showsPicture = Boolean(imageUri) && imageUri !== missingUri;
  const isDimmed = !PRINTABLE.includes(printerStatus);
  const hasMarkers = requiresInput || isBatchLabel;
  const isLong = labelCardSize === "small" && text.length > LONG_NAME;
  const styles = useDynamicStyleSheet(sheet, { categoryColor, isDimmed, showsPicture, hasMarkers });
  const { isUnseen, ...touches } = useUnseenTaps();
  // Shift and Enter do the same as a long press.
  const pressByKey = (event: KeyDownEvent) => {
    const { key, shiftKey } = event.nativeEvent as { readonly key: string; readonly shiftKey?: boolean };
    if (key !== "Enter" || !shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    onLongPress();
  };
  return (
    <View onKeyDownCapture={pressByKey} {...touches}>
      <Touchable
        aria-label={text}
        accessibilityHint={
          printerStatus === PrinterStatus.READY
            ? undefined
            : getStatusSummary(printerStatus ?? PrinterStatus.UNKNOWN)
        }
        {...LONG_PRESS_KEY}
        onPress={(event) => {
          if (!isUnseen(event)) onPress();
        }}
        onLongPress={onLongPress}
        style={[styles.card, { height: getCardHeight(labelCardSize) }]}
      >
        {showsPicture && (
          <ResolveUriImage
            uri={imageUri}
            resizeMode="cover"
            onError={() => setMissingUri(imageUri)}
            style={styles.picture}
          />
        )}
        <View style={styles.name}>
          <Text
            variant={isLong ? "longTile" : "tile"}
            numberOfLines={isLong ? 5 : labelCardSize === "small" ? 4 : 6}
            style={styles.text}
          >
            {text}
          </Text>
        </View>
        {labelSize ? (
          <View style={[styles.chip, styles.top]}>
            {printerStatus !== PrinterStatus.READY && (
              <PrinterStatusIcon printerStatus={printerStatus ?? PrinterStatus.UNKNOWN} size={20} />
            )}
            <Text variant="subtitle2" numberOfLines={1} style={styles.size}>
              {labelSize}
            </Text>
          </View>
        ) : null}
        {hasMarkers && (
          <View style={[styles.chip, styles.bottom]}>
            {requiresInput && (
              <Icon name="chevron-right-circle-outline" size={20} color={styles.marker.color} />
            )}
            {isBatchLabel && <Icon name="layers-outline" size={20} color={styles.marker.color} />}
          </View>
        )}
      </Touchable>
    </View>
  );
};

const CHIP_HEIGHT = 24 * TEXT_SCALE;
const GAP = 8;

interface Look {
  readonly categoryColor: string;
  readonly isDimmed: boolean;
  readonly showsPicture: boolean;
  readonly hasMarkers: boolean;
}

const sheet = ({ dark, colors }: AppTheme, { categoryColor, isDimmed, showsPicture, hasMarkers }: Look) =>
  StyleSheet.create({
    card: {
      borderRadius: layoutMetrics.borderRadius.lg,
      overflow: "hidden",
      // A dark ground, so that the white name can be read before the picture is there.
      backgroundColor: showsPicture ? colors.black4 : `#${categoryColor}${dark ? "4D" : "33"}`,
      ...(!showsPicture && RAISED_CONTROL),
      ...(checkIsLowContrast(colors.background, `#${categoryColor}`) && {
        borderWidth: 1,
        borderColor: colors.textMuted,
      }),
    },
    picture: { position: "absolute", inset: 0 },
    name: {
      position: "absolute",
      inset: 0,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: GAP,
      // Darkens the picture as far up as the name reaches.
      ...(showsPicture && {
        top: "auto",
        paddingTop: 32,
        paddingBottom: hasMarkers ? GAP + CHIP_HEIGHT : 12,
        backgroundImage: "linear-gradient(to bottom, #00000000, #000000B3 32px)",
      }),
    },
    text: {
      textAlign: "center",
      color: showsPicture ? "#FFFFFF" : isDimmed ? colors.textMuted : colors.text,
    },
    chip: {
      position: "absolute",
      left: GAP,
      maxWidth: "90%",
      height: CHIP_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: GAP,
      borderRadius: CHIP_HEIGHT / 2,
      backgroundColor: colors.background,
    },
    top: { top: GAP },
    bottom: { bottom: GAP },
    size: { flexShrink: 1 },
    marker: { color: isDimmed ? (dark ? colors.white5 : colors.black7) : colors.textMuted },
  });
