/*
 * Draws a drawer with a person's picture and name, and ways to write to or call them. One selector
 * decides whether contact details may be shown, and number, address and buttons all follow from
 * its answer. Each button hands a `mailto:`, `tel:` or `sms:` address to the platform when
 * pressed.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { type AppTheme, Icon, type IconName, Text, Touchable, useDynamicStyleSheet } from "../components";
import { Drawer } from "../components/Drawer";
import { openOrTell } from "../components/openOrTell";
import type { PopupProps } from "../components/portal/host";
import { getForegroundColor } from "../components/theme";
import type { State } from "../core/store/state";
import {
  getDialledNumber,
  getPersonPrimaryEmail,
  getPersonPrimaryPhoneNumber,
  type Reachable,
} from "../core/text/contacts";
import { getFullName, type Named } from "../core/text/names";
import { t } from "../core/translator";
import { links } from "../platform/links";
import { selectIsContactInfoShown } from "./access";
import { PersonAvatar } from "./PersonAvatar";

/**
 * `complete` is left out because the drawer gives no result; it can only be closed.
 */
interface Props extends Omit<PopupProps, "complete"> {
  readonly person: Named &
    Reachable & {
      readonly roles?: readonly { readonly id: string }[] | null;
      readonly profilePic?: { readonly fileURI?: string | null } | null;
    };
}

/** Shows a coworker, with phone number and e-mail address if the signed-in person may see them. */
export const ContactDrawer = ({ person, open, cancel, requestClose }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // The selector gets the person as well as the state, so the answer can differ from one coworker
  // to another.
  const isShown = useSelector((state: State) => selectIsContactInfoShown(state, person));
  // Hidden details are replaced here, before anything is drawn. Whatever is added below should use
  // `email` and `phone`, not read them from `person`, or it would get round this check.
  const email = isShown ? getPersonPrimaryEmail(person) : null;
  // An empty string stands for no number, whether it is hidden or there is none, and takes away
  // the number along with "Call" and "Text".
  const phone = isShown ? getPersonPrimaryPhoneNumber(person) : "";
  // Used only in the `tel:` and `sms:` addresses, while the text above the buttons shows `phone`.
  // With an empty `phone` the result isn't used.
  const dialled = getDialledNumber(phone);
  const name = getFullName(person);
  return (
    <Drawer visible={open} onClose={cancel} accessibilityLabel={name}>
      <Drawer.BackButton onClose={requestClose} />
      <Drawer.Content style={styles.card}>
        <PersonAvatar person={person} size={200} />
        <Text variant="h5" style={styles.text}>
          {name}
        </Text>
        {phone !== "" && (
          <Text variant="h6" style={styles.phone}>
            {phone}
          </Text>
        )}
        <View style={styles.buttons}>
          {!!email && (
            <ContactButton
              icon="email"
              caption={t("Email")}
              label={t("Email button")}
              address={`mailto:${email}`}
            />
          )}
          {phone !== "" && (
            <>
              <ContactButton
                icon="phone"
                caption={t("Call")}
                label={t("Call button")}
                address={`tel:${dialled}`}
              />
              <ContactButton
                icon="chat"
                caption={t("Text")}
                label={t("Text button")}
                address={`sms:${dialled}`}
              />
            </>
          )}
        </View>
      </Drawer.Content>
    </Drawer>
  );
};

interface ContactButtonProps {
  readonly icon: IconName;
  readonly caption: string;
  /**
   * Read out by screen readers in place of the shorter visible caption.
   */
  readonly label: string;
  /**
   * A complete address with its scheme, such as `mailto:` followed by the e-mail address, since it
   * is opened as it stands.
   */
  readonly address: string;
}

/**
 * `openOrTell` gets a function, so the link is opened only on a press. Its result is not waited
 * for.
 */
const ContactButton = ({ icon, caption, label, address }: ContactButtonProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable
      aria-label={label}
      onPress={() => void openOrTell(() => links.open(address))}
      style={styles.button}
    >
      <View style={styles.circle}>
        <Icon name={icon} color={styles.icon.color} />
      </View>
      <Text variant="caption">{caption}</Text>
    </Touchable>
  );
};

/**
 * Both components take their styles from this sheet. `icon` is not put on a view: it only carries
 * a colour worked out from the accent colour behind it, so the two change together with the theme.
 * The circle is round because its radius of 32 is half of 64.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: { alignItems: "center" },
    text: { textAlign: "center" },
    phone: { textAlign: "center", color: colors.textMuted },
    buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: 24 },
    button: { alignItems: "center", gap: 8 },
    circle: {
      width: 64,
      height: 64,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 32,
      backgroundColor: colors.accent,
    },
    icon: { color: getForegroundColor(colors.accent) },
  });
