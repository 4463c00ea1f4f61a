import { Children, type ComponentProps, type ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { t } from "../core/translator";
import { Button } from "./Button";
import { EmptyStateImage, type EmptyStateImageName } from "./EmptyStateImage";
import { Icon, type IconName } from "./icon/Icon";
import { Heading, Text } from "./Text";
import { type AppTheme, lightTheme, useAppTheme, useDynamicStyleSheet } from "./theme";

/** The drawings that can stand in place of an icon. */
const IMAGES = { box: "box", logo: "logo", "lock-outline": "lock-outline" } as const satisfies {
  readonly [Name in EmptyStateImageName]: Name;
};

interface Props {
  readonly icon?: IconName;
  /** One of `EmptyState.IMAGES`. */
  readonly img?: EmptyStateImageName;
  readonly header?: string;
  readonly caption?: string;
  /** Smaller, for phones. */
  readonly mobile?: boolean;
  /** For a place that is dark in both themes. */
  readonly isDarkMode?: boolean;
  /** What people can do about it, usually one button. */
  readonly children?: ReactNode;
  /** For a place where the list can be pulled, too, when it has rows. */
  readonly refreshControl?: ComponentProps<typeof ScrollView>["refreshControl"];
}

/** Stands where a list or a screen has nothing to show. */
export const EmptyState = ({
  icon,
  img,
  header,
  caption,
  mobile = false,
  isDarkMode = false,
  children,
  refreshControl,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet, { mobile, isDarkMode });
  const pictureColor = isDarkMode ? ON_DARK : colors.primary;
  return (
    <ScrollView style={styles.fill} contentContainerStyle={styles.page} refreshControl={refreshControl}>
      <View style={styles.column}>
        {icon && <Icon name={icon} size={72} color={pictureColor} />}
        {img && <EmptyStateImage img={img} size={mobile ? 96 : 144} color={pictureColor} />}
        {header && (
          <Heading variant={mobile ? "subtitle1" : "h6"} style={styles.header}>
            {header}
          </Heading>
        )}
        {Boolean(caption) && (
          <Text variant={mobile ? "caption" : "body1"} style={styles.caption}>
            {caption}
          </Text>
        )}
        {Children.toArray(children).length > 0 && <View style={styles.actions}>{children}</View>}
      </View>
    </ScrollView>
  );
};

EmptyState.IMAGES = IMAGES;

interface ErrorStateProps extends Pick<Props, "refreshControl"> {
  /** Null shows no icon. */
  readonly icon?: IconName | null;
  readonly header?: string;
  readonly caption?: string;
  readonly onRetry?: () => void;
  readonly retryText?: string;
  /** What screen readers call the button that tries again. Translated. */
  readonly retryLabel?: string;
  readonly children?: ReactNode;
}

/** Says that something could not be read or done, so that a failure never looks like "nothing here". */
export const ErrorState = ({
  icon = "alert-circle-outline",
  header = t("Something went wrong"),
  caption,
  onRetry,
  retryText = t("Retry"),
  retryLabel = retryText,
  children,
  refreshControl,
}: ErrorStateProps) => (
  <EmptyState icon={icon ?? undefined} header={header} caption={caption} refreshControl={refreshControl}>
    {onRetry && (
      <Button outlined icon="refresh" aria-label={retryLabel} onPress={onRetry}>
        {retryText}
      </Button>
    )}
    {children}
  </EmptyState>
);

interface OfflineStateProps {
  readonly header?: string;
  /** Says what needs the connection. */
  readonly caption: string;
  readonly onRetry?: () => void;
}

export const OfflineState = ({ header = t("You're offline"), ...props }: OfflineStateProps) => (
  <ErrorState {...props} icon="wifi-strength-off-outline" header={header} />
);

const ON_DARK = lightTheme.colors.gray300;

const sheet = (
  { colors }: AppTheme,
  { mobile, isDarkMode }: { readonly mobile: boolean; readonly isDarkMode: boolean },
) =>
  StyleSheet.create({
    fill: { flex: 1 },
    page: { flexGrow: 1, alignItems: "center", justifyContent: "center", padding: 16, paddingBottom: 40 },
    column: { width: "100%", maxWidth: 324, alignItems: "center" },
    header: {
      marginTop: mobile ? 8 : 15,
      textAlign: "center",
      color: isDarkMode ? ON_DARK : colors.text,
    },
    caption: {
      marginTop: mobile ? 5 : 12,
      marginHorizontal: 25,
      textAlign: "center",
      color: isDarkMode ? ON_DARK : colors.textMuted,
    },
    actions: { marginTop: mobile ? 28 : 40, alignSelf: "stretch", gap: 8 },
  });
