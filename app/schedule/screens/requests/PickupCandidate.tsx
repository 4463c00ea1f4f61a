/*
 * Draws one candidate as a details card, with a radio button to choose the person and a button to
 * mark them for denial. It keeps no state: the parent says what is chosen or marked, and presses
 * go back through the callbacks. On the manager's own request both controls are disabled and a
 * line under the card says why.
 */
import type { ComponentProps } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, layoutMetrics, Text, useAppTheme } from "../../../components";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { RequestPersonDetailsCard } from "../../components/RequestPersonDetailsCard";

/**
 * Builds on the props of the card, so that whatever is not taken out for the controls goes to the
 * card unchanged.
 */
interface Props extends ComponentProps<typeof RequestPersonDetailsCard> {
  readonly isChosen: boolean;
  readonly isMarkedForDenial: boolean;
  /** The manager's own request, on which another manager decides. */
  readonly isOwn: boolean;
  /**
   * Neither callback gets an argument, so the parent has to bind the request before passing them.
   */
  readonly onChoose: () => void;
  readonly onDeny: () => void;
}

/** Somebody who wants the shift, with the buttons to choose or deny them. */
export const PickupCandidate = ({ isChosen, isMarkedForDenial, isOwn, onChoose, onDeny, ...card }: Props) => {
  const { colors } = useAppTheme();
  // Goes into both labels, since otherwise the controls of all rows would sound the same to a
  // screen reader.
  const name = getFullName(card.person);
  // Colors only the ring. The fill of a chosen row does not depend on it.
  const tint = isOwn ? colors.disabled : colors.secondary;
  // The radio role needs a radiogroup around the rows, which the parent provides.
  return (
    <View style={styles.row}>
      <View style={styles.card}>
        <RequestPersonDetailsCard {...card} />
        {isOwn && <Text variant="body2">{t("Another manager decides on your own request.")}</Text>}
      </View>
      <View style={styles.controls}>
        <Pressable
          role="radio"
          aria-label={t("Choose %{name}", { name })}
          aria-checked={isChosen}
          disabled={isOwn}
          onPress={onChoose}
          style={styles.target}
        >
          <View
            style={[
              styles.selector,
              { borderColor: tint },
              isChosen && { backgroundColor: colors.secondary },
            ]}
          >
            {isChosen && <Icon name="check" size={20} color={colors.surface} />}
          </View>
        </Pressable>
        <IconButton
          iconName={isMarkedForDenial ? "thumb-down" : "thumb-down-outline"}
          color={isMarkedForDenial ? colors.error : undefined}
          accessibilityLabel={t("Deny %{name}", { name })}
          aria-pressed={isMarkedForDenial}
          disabled={isOwn}
          onPress={onDeny}
        />
      </View>
    </View>
  );
};

/**
 * A radius of 15 is half of the 30 wide selector, which makes it a circle. The area that takes
 * presses has its own size.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  card: { flex: 1, minWidth: 0, gap: 4 },
  controls: { alignItems: "center", gap: 8 },
  target: {
    width: layoutMetrics.touchTarget,
    height: layoutMetrics.touchTarget,
    alignItems: "center",
    justifyContent: "center",
  },
  selector: {
    width: 30,
    height: 30,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderRadius: 15,
  },
});
