import { type PermissionState, type PluginListenerHandle, registerPlugin } from '@capacitor/core';

/** Rights that the app asks for itself; several can be asked for at once. */
export type Right = 'camera' | 'microphone' | 'location' | 'preciseLocation' | 'call';

/** Our own plug-in, in `android/app/src/main/java/tn/vantu/app/VantuPhonePlugin.java`. */
interface VantuPhonePlugin {
  checkPermissions(): Promise<Record<Right, PermissionState>>;
  requestPermissions(options: { permissions: Right[] }): Promise<Record<Right, PermissionState>>;
  /** Whether the app may draw over other apps. */
  canDrawOver(): Promise<{ granted: boolean }>;
  requestDrawOver(): Promise<{ granted: boolean }>;
  /** Calls the number at once where that is allowed, else opens the dialer with it. */
  call(options: { number: string }): Promise<void>;
  /** Keeps the screen on. A call also stays in sight, in a small window, when its person leaves the app. */
  stayAwake(options: { on: boolean; call: boolean }): Promise<void>;
  audioRoute(options: { mode: 'ringtone' | 'earpiece' | 'normal' | 'bluetooth' }): Promise<void>;
  /** The 11 characters that a text message for this install ends with. */
  appHash(): Promise<{ hash: string }>;
  /** The next text message that ends with the app's hash; none within five minutes gives null. */
  nextText(): Promise<{ text: string | null }>;
  /** Fetches a document into the phone's downloads, under its title, and opens it unless told not to. Without a `type` it is what the server says. */
  openDocument(options: { url: string; name: string; title?: string; type?: string; open?: boolean }): Promise<{ opened: boolean }>;
  /** Keeps a file that the app holds as base64, in place of one with the same name, and hands it to another app; `text` is shared with it. */
  openFile(options: { data: string; name: string; type: string; share?: boolean; text?: string }): Promise<{ opened: boolean }>;
  /** Takes away all documents that were fetched or kept, with their notices. */
  forgetDocuments(): Promise<void>;
  /** Hands texts to the companion app, and to no other. */
  tellCompanion(options: { info: Record<string, string> }): Promise<void>;
  addListener(event: 'companion', listener: (extras: Record<string, string>) => void): Promise<PluginListenerHandle>;
}

export const VantuPhone = registerPlugin<VantuPhonePlugin>('VantuPhone');
