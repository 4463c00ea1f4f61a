import { useState } from "react";
import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { Divider, EmptyState, Loader, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { type RadioOption, SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { logSensors } from "../../../core/logging";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import { useMutation, useQuery } from "../../../graphql/client";
import { syncManual } from "../../../state/sync/actions";
import type { AssignSensorDrawer_online_Mutation as Mutation } from "./__generated__/AssignSensorDrawer_online_Mutation.graphql";
import type { AssignSensorDrawer_online_Query as Query } from "./__generated__/AssignSensorDrawer_online_Query.graphql";

const query = graphql`
  query AssignSensorDrawer_online_Query($mode: ModeInput!, $filter: SensorZoneFilter) {
    sensorZones(mode: $mode, filter: $filter) {
      id
      name
      device {
        id
        userReadableId
      }
    }
  }
`;

const connectSensorMutation = graphql`
  mutation AssignSensorDrawer_online_Mutation($input: ConnectSensorInput!) {
    connectSensor(input: $input) {
      itemTemplate {
        id
        sensorZone {
          id
          name
        }
      }
    }
  }
`;

const filter = { isActive: true };

interface Props extends PopupProps {
  readonly itemTemplateId: string;
}

/** Connects an item to the sensor that measures it, in this list and in all coming ones. */
export const AssignSensorDrawer = ({ itemTemplateId, open, requestClose, cancel, complete }: Props) => {
  const dispatch = useDispatch();
  const mutations = useMutation();
  const { data, loading, error, retry } = useQuery<Query>(query, { filter });
  const [selected, setSelected] = useState<string | null>(null);
  const [saving, setSaving] = useState(false);

  const save = async () => {
    if (selected === null) return;
    setSaving(true);
    try {
      const { error: refusal } = await mutations.commitMutationAsync<Mutation>({
        mutation: connectSensorMutation,
        variables: { itemTemplateId, sensorZoneId: selected },
        online: true,
      });
      if (refusal) throw refusal;
      // The device reads the item's template from its own database.
      dispatch(syncManual({ shouldSyncDown: true }));
      complete();
    } catch (failure) {
      logSensors.error("SENSOR_NOT_CONNECTED", failure);
      setSaving(false);
      dispatch(
        addToast({
          toastId: "SENSOR_NOT_CONNECTED",
          content: t("The sensor was not connected. Please check the connection and try again."),
        }),
      );
    }
  };
  return (
    <AssignSensorDrawerComponent
      open={open}
      cancel={cancel}
      requestClose={requestClose}
      canClose={async () => !saving}
      saving={saving}
      loading={loading}
      data={(data?.sensorZones ?? []).map(({ id, name, device }) => ({
        value: id,
        label: name ?? "",
        details: device?.userReadableId ?? undefined,
      }))}
      error={error}
      retry={retry}
      selectedSensorZoneId={selected}
      onValueChange={setSelected}
      onSave={() => void save()}
    />
  );
};

interface ComponentProps extends Pick<PopupProps, "open" | "cancel" | "requestClose"> {
  readonly canClose: () => Promise<boolean>;
  readonly saving: boolean;
  readonly loading: boolean;
  readonly data: readonly RadioOption<string>[];
  readonly error: unknown;
  readonly retry: () => void;
  readonly selectedSensorZoneId: string | null;
  readonly onValueChange: (sensorZoneId: string) => void;
  readonly onSave: () => void;
}

const AssignSensorDrawerComponent = ({
  open,
  cancel,
  requestClose,
  canClose,
  saving,
  loading,
  data,
  error,
  retry,
  selectedSensorZoneId,
  onValueChange,
  onSave,
}: ComponentProps) => (
  <Drawer visible={open} onClose={cancel} canClose={canClose}>
    <Drawer.Header title={t("Select a sensor")} onClose={requestClose} />
    <Divider />
    {error ? (
      <Drawer.ErrorState onRetry={retry} />
    ) : (
      <>
        {saving || loading ? (
          <Loader />
        ) : (
          <SingleSelectRadioButtons
            accessibilityLabel={t("Select a sensor")}
            data={data}
            value={selectedSensorZoneId}
            onValueChange={onValueChange}
            emptyState={<EmptyState icon="access-point" header={t("No sensors found")} />}
          />
        )}
        <Drawer.FooterButton
          text={t("Save")}
          disabled={saving || selectedSensorZoneId === null}
          onPress={onSave}
        />
      </>
    )}
  </Drawer>
);
