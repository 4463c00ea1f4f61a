/*
 * Shows the pen and, when it is pressed, a fixed set of colours to choose from. The colour itself
 * is kept by the parent, which passes it in and hears of a choice through the callback. Kept here
 * is merely whether the choices are open.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { Icon } from "../icon/Icon";
import { lightTheme } from "../theme";
import { Touchable } from "../Touchable";

/**
 * Read straight from the light theme, so the pen's colours don't follow another theme.
 */
const { colors } = lightTheme;

/**
 * A function, so that the names are translated when they are drawn and not once at loading. Each
 * colour is also the key of its button, so none may occur twice.
 */
const getColors = () => [
  { color: colors.white1, name: t("White") },
  { color: colors.green500, name: t("Green") },
  { color: colors.blue200, name: t("Light blue") },
  { color: colors.blue400, name: t("Blue") },
  { color: "#ff9800", name: t("Orange") },
  { color: colors.red400, name: t("Red") },
  { color: "#ba68c8", name: t("Purple") },
  { color: colors.black1, name: t("Black") },
];

interface Props {
  /**
   * Compared as text with the choices. The same colour in another spelling would fill the pen, but
   * no choice would be marked as pressed.
   */
  readonly color: string;
  readonly onColorChange: (color: string) => void;
  /** On phones the colours are above the pen, otherwise beside it. */
  readonly isMobile: boolean;
}

/** The pen with its colour; a press on it shows the others. */
export const AnnotateColorPicker = ({ color, onColorChange, isMobile }: Props) => {
  const [isExpanded, setIsExpanded] = useState(false);
  return (
    <View style={[styles.picker, isMobile ? styles.column : styles.row]}>
      {isExpanded &&
        getColors().map((choice) => (
          <Touchable
            key={choice.color}
            aria-label={choice.name}
            aria-pressed={choice.color === color}
            onPress={() => {
              // Choosing the present colour again is reported too, and closes the choices like any
              // other.
              onColorChange(choice.color);
              setIsExpanded(false);
            }}
            style={styles.target}
          >
            <View style={[styles.circle, { backgroundColor: choice.color }]} />
          </Touchable>
        ))}
      <Touchable
        aria-label={t("Pen colour")}
        aria-expanded={isExpanded}
        onPress={() => setIsExpanded(!isExpanded)}
        style={[styles.pen, { backgroundColor: color }]}
      >
        <Icon name="pencil" size={32} color={color === colors.white1 ? colors.black1 : colors.white1} />
      </Touchable>
    </View>
  );
};

/**
 * The disc of 32 lies in a target of 52, so a finger may miss it slightly.
 */
const styles = StyleSheet.create({
  picker: { zIndex: 15, alignItems: "center", justifyContent: "flex-end" },
  row: { flexDirection: "row" },
  column: { flexDirection: "column" },
  target: { width: 52, height: 52, alignItems: "center", justifyContent: "center" },
  circle: { width: 32, height: 32, borderRadius: 32, borderWidth: 2, borderColor: colors.white1 },
  pen: {
    width: 52,
    height: 52,
    margin: 10,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 26,
    boxShadow: "0 1px 6px #00000066",
  },
});
