import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { VitePWA } from "vite-plugin-pwa";
import relay from "vite-plugin-relay";
import { extensionsFor } from "./vite.shared.ts";

export default defineConfig({
  plugins: [
    relay,
    react(),
    VitePWA({
      registerType: "prompt",
      injectRegister: "script-defer",
      manifest: {
        name: "Kevra",
        short_name: "Kevra",
        display: "standalone",
        // While an installed application starts: the blue of its icon, as white would glare in the dark.
        background_color: "#0078c8",
        theme_color: "#0078c8",
        icons: [{ src: "icon.svg", sizes: "any", type: "image/svg+xml", purpose: "any" }],
      },
      workbox: {
        globPatterns: ["**/*.{html,js,css,wasm,ttf,woff2,svg,png,mp3}"],
        maximumFileSizeToCacheInBytes: 8 * 1024 * 1024,
        navigateFallbackDenylist: [/^\/(api|v1|graphql|health|files|socket\.io)\b/],
      },
    }),
  ],
  publicDir: "assets/public",
  resolve: {
    alias: { "react-native": "react-native-web" },
    extensions: extensionsFor("web"),
  },
  define: { global: "globalThis", __DEV__: JSON.stringify(process.env.NODE_ENV !== "production") },
  // The engine finds its .wasm beside its own module, which pre-bundling would move.
  optimizeDeps: {
    // The benchmarks have a page too, whose libraries are installed only there.
    entries: ["index.html", "app/gallery/index.html"],
    exclude: ["@sqlite.org/sqlite-wasm"],
    rolldownOptions: { resolve: { extensions: extensionsFor("web") }, shimMissingExports: true },
  },
  worker: { format: "es" },
  build: { target: "es2022", outDir: "dist/web", rolldownOptions: { shimMissingExports: true } },
});
