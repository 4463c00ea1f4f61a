import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { type AppTheme, Divider, Heading, Text, useDynamicStyleSheet } from "../../../components";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { selectIsSensorAdmin } from "../../../state/auth/personAuth";
import { Locked } from "../../components/Locked";
import { SENSORS_PATH } from "../../paths";
import { getAdminWarning } from "../../rights";

interface Props {
  readonly title: string;
  readonly subTitle: string;
  /** The path to which the way back leads. */
  readonly parent?: string;
  /** Shown at the right end of the bar. */
  readonly rightContent?: ReactNode;
  readonly children: ReactNode;
}

/** The frame of each step in which people choose who is told of alerts. It is locked for those who may not. */
export const AdminsFrame = ({ title, subTitle, parent = SENSORS_PATH, rightContent, children }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const isSensorAdmin = useSelector(selectIsSensorAdmin);
  return (
    <Page title={t("Sensors Admins")} parent={parent} scrolls={false} actions={isSensorAdmin && rightContent}>
      {isSensorAdmin ? (
        <View style={styles.page}>
          <View style={styles.head}>
            <Heading variant="h6">{title}</Heading>
            <Text style={styles.muted}>{subTitle}</Text>
          </View>
          <Divider />
          {children}
        </View>
      ) : (
        <Locked header={getAdminWarning()} />
      )}
    </Page>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.surface },
    head: { padding: 16, gap: 4 },
    muted: { color: colors.textMuted },
  });
