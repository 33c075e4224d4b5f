import { DestroyRef, inject, Service, signal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { Subscription } from 'rxjs';
import type { CurrentValue } from '../../core/current-value';
import { StoreService } from '../../core/store.service';
import { DeviceStore } from '../../device/store';
import type { AgendaCommand, AgendaModeCommand } from '../../records/bus';
import { AgendaWorkerService } from '../agenda-worker.service';
import { GoogleCalendarApiService } from '../google-calendar-api.service';
import { PracticeHours } from '../practice-hours.service';
import { AgendaDisplay } from './agenda-display';
import { AgendaNotice } from './agenda-notice';
import { AgendaStart } from './agenda-start';
import { AgendaTaps } from './agenda-taps';

/** Does what the dashboard, the menu of the views and a few panels ask of the agenda. */
@Service({ autoProvided: false })
export class AgendaCommands {
  private readonly bus = inject(StoreService);
  private readonly calendarSync = inject(GoogleCalendarApiService);
  private readonly device = inject(DeviceStore);
  private readonly display = inject(AgendaDisplay);
  private readonly menus = inject(MenuController);
  private readonly notice = inject(AgendaNotice);
  private readonly practice = inject(PracticeHours);
  private readonly start = inject(AgendaStart);
  private readonly taps = inject(AgendaTaps);
  private readonly worker = inject(AgendaWorkerService);

  /** Counts the commands that lead to the agenda. */
  readonly led = signal(0);
  private readonly listeners = new Subscription();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.listeners.unsubscribe());
  }

  /** From now on this page is the one that listens; what was sent before it was there is done at once. */
  listen(): void {
    this.bus.subChannel?.unsubscribe();
    this.bus.subChannel = this.listeners;
    this.take(this.bus.AgendaModeReciver, (command) => this.setMode(command));
    this.take(this.bus.DashDoctorReciver, (command) => this.run(command));
  }

  /** Each command is done once: the channel is empty before that. */
  private take<C>(channel: CurrentValue<C | null>, act: (command: C) => unknown): void {
    this.listeners.add(channel.subscribe((command) => {
      if (!command) return;
      channel.next(null);
      act(command);
    }));
  }

  private async setMode(command: AgendaModeCommand): Promise<void> {
    if ('selectedMode' in command) {
      this.display.setMode(command.selectedMode);
      this.led.update((count) => count + 1);
      // The dashboard's buttons change the view for now; what is chosen in the menu stays.
      if (!command.from) void this.device.set('AgendaSelectedMode', command.selectedMode);
    }
    await this.menus.close('custom');
    await this.menus.enable(false, 'custom');
    if ('google' in command) await this.calendarSync.GoogleSynth();
  }

  private run(command: AgendaCommand): unknown {
    if (command.action === 'reload') return this.start.getDetailsMedecin();
    if (command.action === 'refresh') return this.worker.getAllEventInit();
    this.led.update((count) => count + 1);
    switch (command.action) {
      case 'trash': return this.display.ModeListShow({ defaultmode: 'Supprimé' });
      case 'search': return this.display.ModeListShow({ patient: command.patient });
      case 'NotificatiosListner': return this.notice.NotificatiosListner(command.params);
      case 'multiActionFab': return this.create(command.type);
    }
  }

  /** Something new on the day on show, or today when that has been, from the first working hour on. */
  private create(type: Extract<AgendaCommand, { type: string }>['type']): unknown {
    const [now, shown] = [this.worker.now(), this.display.currentDate()];
    const selectedTime = new Date(shown > now ? shown : now);
    selectedTime.setHours(Math.floor(this.practice.hours().startHour), 0, 0, 0);
    if (type === 'Absent') return this.taps.presentHoliday(selectedTime);
    if (type === 'Rappel') return this.taps.presentReminder(selectedTime);
    return this.taps.presentModal({ selectedTime, events: [], disabled: false, ...(type === 'Téleconsultation' && { type: 'video' as const }) });
  }
}
