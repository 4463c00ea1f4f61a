import { useRef, useState } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cameraAccess } from "../../platform/camera";
import { emptyPlace } from "../../testing/place";
import { Button } from "../Button";
import { PromisePortal } from "../portal/PromisePortal";
import type { CameraRef } from "./Camera";
import { BarcodeFormat, QRCameraModal } from "./index";

const root = emptyPlace();
let codes: unknown[];

const Screen = () => {
  const [isOpen, setIsOpen] = useState(false);
  const camera = useRef<CameraRef>(null);
  return (
    <>
      <Button onPress={() => setIsOpen(true)}>Scan</Button>
      <QRCameraModal
        ref={camera}
        visible={isOpen}
        close={() => setIsOpen(false)}
        barcodeFormat={BarcodeFormat.QRCode}
        onCodeScan={({ nativeEvent }) => codes.push(nativeEvent.Barcode)}
      >
        <QRCameraModal.ButtonFooter buttons={[{ text: "Again", onPress: () => camera.current?.restart() }]} />
      </QRCameraModal>
    </>
  );
};

beforeEach(() => {
  codes = [];
  root.render(
    <PromisePortal.Provider>
      <Screen />
    </PromisePortal.Provider>,
  );
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const CODE = { data: "KEVRA-DEMO-CODE", type: "QR_CODE" };

test("reads a code once, and again when it is asked to", async () => {
  await page.getByRole("button", { name: "Scan" }).click();
  await expect.poll(() => codes).toEqual([CODE]);
  await page.getByRole("button", { name: "Again" }).click();
  await expect.poll(() => codes).toEqual([CODE, CODE]);
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("asks for the camera, and says why there is no picture", async () => {
  vi.spyOn(cameraAccess, "check").mockResolvedValue("denied");
  const request = vi.spyOn(cameraAccess, "request").mockResolvedValue("denied");
  await page.getByRole("button", { name: "Scan" }).click();
  await expect.element(page.getByText("Camera Access is denied on this device")).toBeVisible();
  expect(request).toHaveBeenCalledOnce();
  await page.getByRole("button", { name: "Close" }).click();

  vi.spyOn(cameraAccess, "check").mockResolvedValue("blocked");
  await page.getByRole("button", { name: "Scan" }).click();
  await page.getByRole("button", { name: "OK" }).click();
  const scanner = page.getByRole("dialog", { name: "Code scanner" });
  await expect.element(scanner.getByText("Your Camera Access is restricted on this device")).toBeVisible();
  expect(request).toHaveBeenCalledOnce();
});

test("tells a reader of codes that fails from a camera that does, and tries again", async () => {
  class FailingReader extends EventTarget {
    postMessage() {
      this.dispatchEvent(new Event("error"));
    }
    terminate() {}
  }
  vi.stubGlobal("Worker", FailingReader);
  await page.getByRole("button", { name: "Scan" }).click();
  await expect.element(page.getByText("Codes cannot be read")).toBeVisible();
  vi.unstubAllGlobals();
  await page.getByRole("button", { name: "Retry" }).click();
  await expect.poll(() => codes).toEqual([CODE]);
});
