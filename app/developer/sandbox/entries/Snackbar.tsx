/*
 * Shows snackbars drawn in the page, in two styles. The first page renders the Snackbar component
 * directly with different props. The second draws a Notice for each sample and, at the press of a
 * button, passes the same message and options to SnackbarManager, which shows it for its duration.
 * Both pages use fixed samples and keep no state.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Icon, lightTheme } from "../../../components";
import { Notice } from "../../../components/Notice";
import { Snackbar } from "../../../components/snackbar/Snackbar";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const SUBMITTED = "List submitted.";
const TOO_SMALL = "Text too small.";
const REQUIREMENTS = "Doesn't meet FDA requirements";
const ICON = "information-outline";
/** Snackbars are dark in both themes. */
const { colors } = lightTheme;

/**
 * Typing the samples by the props of Snackbar makes the compiler report any that no longer fit
 * when those props change. Their order is fixed, so the index will do as a key.
 */
const Variations = () => {
  // The text and the handler of the action are spread together, so no sample gets one without the
  // other.
  const undo = { actionText: "Undo", onPress: () => {} };
  const samples: readonly ComponentProps<typeof Snackbar>[] = [
    { title: SUBMITTED },
    { title: SUBMITTED, ...undo },
    { title: SUBMITTED, ...undo, fixedWidth: 400 },
    { title: SUBMITTED, icon: ICON },
    { title: SUBMITTED, icon: ICON, iconColor: colors.green400 },
    { title: SUBMITTED, icon: ICON, iconColor: colors.green400, titleColor: colors.green400 },
    { title: TOO_SMALL, subtitle: REQUIREMENTS, icon: ICON, iconColor: colors.red300 },
    { title: "Connection error.", icon: ICON, backgroundColor: colors.red500 },
    { title: SUBMITTED, subtitle: REQUIREMENTS },
    { title: SUBMITTED, subtitle: REQUIREMENTS, icon: ICON },
    { title: SUBMITTED, subtitle: REQUIREMENTS, icon: ICON, ...undo, fixedWidth: 500 },
  ];
  return (
    <SamplePage>
      {samples.map((sample, index) => (
        <Snackbar key={index} {...sample} />
      ))}
    </SamplePage>
  );
};

/** Snackbars that disappear by themselves, drawn in the page. A press shows one in its real place. */
const LegacyVariations = () => {
  // Shared by the sample that needs no special color; the one about the small text makes its own
  // in red.
  const icon = <Icon name={ICON} size={24} color={colors.white1} />;
  const samples = [
    { message: SUBMITTED, duration: 5000 },
    { message: SUBMITTED, action: { text: "Undo", onPress: () => {} }, duration: 4000 },
    { message: SUBMITTED, icon, duration: 3000 },
    {
      message: TOO_SMALL,
      description: REQUIREMENTS,
      icon: <Icon name={ICON} size={24} color={colors.red300} />,
      duration: 2000,
    },
    { message: SUBMITTED, description: REQUIREMENTS, duration: 1000 },
  ];
  // The message is split off because show takes it as a separate argument, and the rest goes along
  // as options. The duration is also the key, so two samples must not have the same one. It is in
  // milliseconds: 5000 gives "Show for 5 s". Without an action, the && passes undefined to the
  // Notice instead of a list.
  return (
    <SamplePage>
      {samples.map(({ message, ...options }) => (
        <View key={options.duration} style={styles.sample}>
          <Notice
            text={message}
            description={options.description}
            icon={options.icon}
            actions={options.action && [{ title: options.action.text, onPress: options.action.onPress }]}
          />
          <Button asLink onPress={() => SnackbarManager.show(message, options)}>
            {`Show for ${options.duration / 1000} s`}
          </Button>
        </View>
      ))}
    </SamplePage>
  );
};

/**
 * Keeps the notice and its button at their own width instead of stretching them across the page.
 */
const styles = StyleSheet.create({ sample: { alignItems: "flex-start" } });

const snackbar: SandboxEntry = { name: "Snackbar", components: { Variations, LegacyVariations } };

export default snackbar;
