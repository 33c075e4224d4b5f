import { inject, Service } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';

interface Choice {
  title: string;
  text?: string;
  options: readonly { value: string; label: string }[];
  chosen?: string | null;
  yes: string;
  no: string;
}

/** Lets the user choose one of several. Unlike a select it also answers when he confirms what is chosen already. */
@Service()
export class Choices {
  private readonly alertController = inject(AlertController);

  /** The value of the chosen option; undefined when the question was closed without an answer. */
  async one({ title, text, options, chosen, yes, no }: Choice): Promise<string | undefined> {
    const alert = await this.alertController.create({
      header: title,
      subHeader: text,
      inputs: options.map(({ value, label }) => ({ type: 'radio', value, label, checked: value === chosen })),
      buttons: [
        { text: no, role: 'cancel' },
        { text: yes, role: 'chosen' },
      ],
    });
    await alert.present();
    const { role, data } = await alert.onDidDismiss<{ values?: string }>();
    return role === 'chosen' ? data?.values : undefined;
  }
}
