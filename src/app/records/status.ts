/** What the global status bar shows. */
export interface StatusDialogData {
  text: string;
  status: '' | 'session' | 'wifi' | 'login' | 'google' | 'deeplink' | 'config' | 'agenda';
  /** A locked bar stays until the user closes it. */
  lock: boolean;
  color: StatusColor | '';
}

export type StatusColor = 'danger' | 'warning' | 'success' | 'expire';

export enum ConnectionStatus {
  Online,
  Offline,
}
