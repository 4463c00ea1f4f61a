/*
 * Lays two drawings of a label over each other, each in its own tint. A colour is used as CSS for
 * title and outline, and as a matrix for the picture, so that these match. The compared drawing
 * comes first and the base after it. A drawing without an address is left out, but its title and
 * outline stay.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../components";
import { type ColorMatrix, TintedPicture } from "../../platform/tintedPicture";
import type { LabelBox } from "./labelBox";

interface Color {
  readonly red: number;
  readonly green: number;
  readonly blue: number;
  readonly opacity: number;
}

/**
 * Colours run from 0 to 255, opacity from 0 to 1. Through the matrix, black becomes red 0.88 with
 * opacity 0.64, while white gets 0.64 - 3, which is below zero and so transparent. Grey fades
 * quickly, and is gone from about 0.21 in each channel.
 */
const BASE: Color = { red: 225, green: 6, blue: 0, opacity: 0.64 };
const COMPARE: Color = { red: 0, green: 120, blue: 200, opacity: 0.64 };

/**
 * The result is also the React key of outlines and pictures, so the two colours must differ.
 */
const toCss = ({ red, green, blue, opacity }: Color) => `rgba(${red}, ${green}, ${blue}, ${opacity})`;

/** Gives black this colour, and makes white transparent. */
const toMatrix = ({ red, green, blue, opacity }: Color): ColorMatrix => [
  [1, 0, 0, 0, red / 255],
  [0, 1, 0, 0, green / 255],
  [0, 0, 1, 0, blue / 255],
  [-1, -1, -1, 0, opacity],
];

interface Drawing {
  readonly title: string;
  /** A data address. */
  readonly uri?: string;
}

interface Props {
  readonly base: Drawing;
  readonly compare: Drawing;
  /**
   * Both pictures get this box less its margins: a width of 640 with 16 on either side leaves 608.
   */
  readonly box: LabelBox;
}

/** The same label drawn in two ways, one over the other. Parts that only one of them has show in its colour. */
export const RenderDiffLabel = ({ base, compare, box: { width, height, paddings } }: Props) => (
  <View style={styles.row}>
    <Text style={{ color: toCss(BASE) }}>{base.title}</Text>
    <View style={[styles.box, { width, height }, paddings]}>
      {[COMPARE, BASE].map((color) => (
        <View
          key={toCss(color)}
          style={[StyleSheet.absoluteFill, styles.outline, { borderColor: toCss(color) }]}
        />
      ))}
      <View style={styles.drawings}>
        {[
          { ...compare, color: COMPARE },
          { ...base, color: BASE },
        ].map(
          ({ uri, color }) =>
            uri && (
              <TintedPicture
                key={toCss(color)}
                uri={uri}
                width={width - paddings.paddingLeft - paddings.paddingRight}
                height={height - paddings.paddingTop - paddings.paddingBottom}
                matrix={toMatrix(color)}
              />
            ),
        )}
      </View>
    </View>
    <Text style={{ color: toCss(COMPARE) }}>{compare.title}</Text>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 12 },
  box: { borderRadius: 10 },
  outline: { borderWidth: 1, borderRadius: 10 },
  drawings: { flex: 1 },
});
