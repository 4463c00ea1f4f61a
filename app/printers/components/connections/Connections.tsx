/*
 * Lists the interfaces of a printer in two sections, recommended ones first and backups after
 * them, each with its status. Nothing is kept here: statuses come in with the connections, and a
 * press on "Retry" goes back to the caller with the key of the interface. What counts as busy or
 * may be retried is decided by the helpers that come with the connection texts.
 */
import { StyleSheet, View } from "react-native";
import { Button, Icon, Text, useAppTheme } from "../../../components";
import { Spinner } from "../../../components/Spinner";
import { t } from "../../../core/translator";
import type { InterfaceType } from "../../../peripherals/interfaceTypes";
import {
  type AnyConnectionStatus,
  canRetry,
  type ConnectionDef,
  getConnectionText,
  isBusy,
} from "../../connectionTexts";
import { Section } from "../Section";

export interface Connection extends ConnectionDef {
  /** Missing until this interface was checked. */
  readonly status?: AnyConnectionStatus;
}

interface RowProps {
  readonly connection: Connection;
  readonly isResetInProgress: boolean;
  readonly onRetry: (key: InterfaceType) => void;
}

const ConnectionRow = ({ connection, isResetInProgress, onRetry }: RowProps) => {
  const { colors } = useAppTheme();
  // As long as the status is missing, the second line stays empty, so an interface that wasn't
  // checked isn't called disconnected.
  const { key, name, icon, status } = connection;
  const isConnected = status === "CONNECTED";
  // The spinner and the retry button are decided separately, one by the status and the other by
  // the whole connection. During a reset the button stays in its place but can't be pressed.
  return (
    <View style={styles.row}>
      <Icon name={icon} color={isConnected ? colors.primary : colors.textMuted} />
      <View style={styles.texts}>
        <Text>{name}</Text>
        <Text variant="body2" style={{ color: isConnected ? colors.green700 : colors.textMuted }}>
          {status ? getConnectionText(status) : ""}
        </Text>
      </View>
      {isBusy(status) && <Spinner size="small" color={colors.primary} />}
      {canRetry(connection) && (
        <Button
          asLink
          disabled={isResetInProgress}
          aria-label={t("Retry %{connection}", { connection: name })}
          onPress={() => onRetry(key)}
        >
          {t("Retry")}
        </Button>
      )}
    </View>
  );
};

interface Props {
  readonly recommendedConnections: readonly Connection[];
  readonly backupConnections: readonly Connection[];
  readonly isResetInProgress?: boolean;
  readonly onRetry: (key: InterfaceType) => void;
}

/** The interfaces of a printer, and whether it is connected there. */
export const Connections = ({
  recommendedConnections,
  backupConnections,
  isResetInProgress = false,
  onRetry,
}: Props) => {
  // React keeps `key` for itself and doesn't pass it on, so the row takes the interface from
  // `connection.key` when it reports a retry.
  const toRow = (connection: Connection) => (
    <ConnectionRow key={connection.key} {...{ connection, isResetInProgress, onRetry }} />
  );
  return (
    <>
      <Section title={t("Recommended Connections")} right={<Text variant="caption">{t("Status")}</Text>}>
        {recommendedConnections.map(toRow)}
      </Section>
      <Section title={t("Backup Connections")}>{backupConnections.map(toRow)}</Section>
    </>
  );
};

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: "row", alignItems: "center", gap: 16, paddingHorizontal: 16 },
  texts: { flex: 1, minWidth: 0 },
});
