/*
 * Shows text, promo and icon buttons in their looks and states. The buttons share one handler that
 * raises a counter, and the "States" section prints the count, so a press anywhere can be seen to
 * arrive. Looks and types are drawn from two lists, and white buttons get a section with a dark
 * ground.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type ButtonType, IconButton, Text, useAppTheme } from "../../components";
import { FindDevices } from "../../components/FindDevices";
import { PromoButton } from "../../components/PromoButton";
import { Section } from "../Section";

/**
 * "white" is left out, since it is drawn on its own below. The element type makes the compiler
 * reject a name that `Button` doesn't know.
 */
const TYPES: readonly ButtonType[] = ["blue", "green", "red", "black", "gray", "blueLight"];
/**
 * These strings serve as titles, keys and names of props: for "outlined", `{ [look]: true }`
 * passes `outlined={true}`. A new entry must therefore be a prop of `Button`.
 */
const LOOKS = ["filled", "outlined", "asLink"] as const;

export const ButtonExample = () => {
  const { colors } = useAppTheme();
  // The count is shown in a polite live region, so a screen reader can announce the new number
  // without breaking off what it is saying.
  const [presses, setPresses] = useState(0);
  // The busy and the disabled button get this handler as well, so the count also tells whether
  // they ignore a press.
  const press = () => setPresses(presses + 1);
  // The first loop gives three sections of six buttons, eighteen in all. The disabled and busy
  // icon buttons further down have no handler, but each still has a label, since an icon alone
  // gives a screen reader no name.
  return (
    <>
      {LOOKS.map((look) => (
        <Section key={look} row title={look}>
          {TYPES.map((type) => (
            <Button key={type} type={type} {...{ [look]: true }} onPress={press}>
              {type}
            </Button>
          ))}
        </Section>
      ))}
      <Section title="White, on dark grounds">
        <View style={[styles.dark, { backgroundColor: colors.black2 }]}>
          {LOOKS.map((look) => (
            <Button key={look} type="white" {...{ [look]: true }} onPress={press}>
              {look}
            </Button>
          ))}
        </View>
      </Section>
      <Section row title="What a browser finds only when somebody asks">
        <FindDevices kind="printer" />
        <FindDevices kind="probe" />
      </Section>
      <Section row title="States">
        <Button icon="plus" onPress={press}>
          With an icon
        </Button>
        <Button loading onPress={press}>
          Busy
        </Button>
        <Button disabled onPress={press}>
          Disabled
        </Button>
        <Button size="large" onPress={press}>
          Large
        </Button>
        <Text aria-live="polite">{presses} presses</Text>
      </Section>
      <Section title="What a screen asks for">
        <PromoButton.Group>
          <PromoButton label="Sign In" pressColor={colors.blue700} size="large" onPress={press} />
          <PromoButton outlined label="Connect to a location" pressColor={colors.gray100} onPress={press} />
        </PromoButton.Group>
        <View style={styles.sideBySide}>
          <PromoButton
            outlined
            label="Deny"
            buttonColor={colors.error}
            leftIconName="close"
            onPress={press}
            style={styles.half}
          />
          <PromoButton
            label="Approve"
            buttonColor={colors.green500}
            leftIconName="check"
            onPress={press}
            style={styles.half}
          />
          <PromoButton loading disabled label="Continue" style={styles.half} />
        </View>
      </Section>
      <Section row title="Icon buttons">
        <IconButton iconName="pencil" accessibilityLabel="Edit" onPress={press} />
        <IconButton iconName="heart" color={colors.error} accessibilityLabel="Like" onPress={press} />
        <IconButton
          activated
          activatedBgColor={colors.blueA2}
          iconName="filter-variant"
          accessibilityLabel="Filter"
          onPress={press}
        />
        <IconButton disabled iconName="pencil" accessibilityLabel="Edit, disabled" />
        <IconButton
          disabled
          disabledTransparency={false}
          iconName="pencil"
          accessibilityLabel="Edit, disabled in full colour"
        />
        <IconButton progress iconName="pencil" accessibilityLabel="Edit, busy" />
      </Section>
    </>
  );
};

/**
 * `half` means an equal share, not 50 percent. Three such buttons in a row 324 wide lose 24 to the
 * two gaps and get 100 each. The ground of `dark` is set where it is used, because it comes from
 * the theme.
 */
const styles = StyleSheet.create({
  dark: { flexDirection: "row", gap: 12, padding: 12, borderRadius: 8 },
  sideBySide: { flexDirection: "row", gap: 12 },
  half: { flex: 1 },
});
