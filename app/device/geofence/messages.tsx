import { EmptyState } from "../../components";
import { AppSettingsButton } from "../../components/AppSettingsButton";
import { t } from "../../core/translator";

// Shown in place of an area that is only open near the location. `module` is the area's translated name.

interface Props {
  readonly module: string;
}

export const NoLocationAccess = () => (
  <EmptyState
    icon="map-marker-radius"
    header={t("Location access required.")}
    caption={t("To access Lists, you must first grant Kevra permission to access your location in Settings.")}
  >
    <AppSettingsButton />
  </EmptyState>
);

export const LocationUnknown = ({ module }: Props) => (
  <EmptyState
    icon="map-marker-radius"
    header={t("Location unknown.")}
    caption={t(
      "Kevra is unable to reference your location in relation to the geofenced area where %{module} access is permitted.",
      { module },
    )}
  />
);

export const DeviceOutOfRange = ({ module }: Props) => (
  <EmptyState
    icon="map-marker-radius"
    header={t("Location restricted")}
    caption={t("You are outside the geofenced area where %{module} access is permitted.", { module })}
  />
);
