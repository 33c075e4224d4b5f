import { computed, inject, Service } from '@angular/core';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Gallery } from '../../core/gallery.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { storedAddress, Uploads } from '../../core/uploads.service';
import { chooseFile, compressImage } from '../../device/file-input';
import { ProfileEditor } from './profile-editor.service';

/** The side of a profile picture. */
const side = 1024;

/** The doctor's own picture, and those of his practice. */
@Service({ autoProvided: false })
export class ProfilePhotos {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly profileEditor = inject(ProfileEditor);
  private readonly gallery = inject(Gallery);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly uploads = inject(Uploads);
  /** The addresses of photos that the record may hold although no answer has said so. Chosen again, each is the same photo. */
  private readonly unanswered = new Map<string, string>();

  readonly photos = computed(() => this.profileEditor.record()?.photos ?? []);

  readonly sending = underWay({ goesOut: true });

  /** A new profile picture from the phone. */
  async setImage(): Promise<void> {
    const picked = await this.gallery.choose(10);
    if (!picked) return;
    const picture = `data:image/*;base64,${picked}`;
    this.show(picture, 'new');
    // A picture that can't be resized is saved as it is.
    const resized = await compressImage(picture, side, side).catch(() => null);
    if (!resized || this.profileEditor.img() !== picture) return;
    this.show(resized, 'new');
    this.profileEditor.changed('profile');
  }

  /** A picture of the practice becomes the doctor's own. */
  selectImage(address: string): void {
    this.show(address, 'practice');
    this.profileEditor.changed('profile');
  }

  private show(img: string, from: 'new' | 'practice'): void {
    this.profileEditor.img.set(img);
    this.profileEditor.imgIsSeted.set(from);
  }

  /** One file of the phone's. */
  async changeFile(): Promise<void> {
    const file = await chooseFile('image/*');
    if (file) await this.sending.run(() => this.uploadFile(file));
  }

  private async uploadFile(file: File): Promise<void> {
    const id = this.doctorAccount.id;
    const photo = `${file.name} ${file.size}`;
    const earlier = this.unanswered.get(photo);
    const photocab = earlier ?? storedAddress('offices', await this.uploads.send(file, 'offices', { id_doctor: id }));
    this.unanswered.set(photo, photocab);
    // The server may write the photo's host in another way.
    const isThis = (one: string) => one.endsWith(photocab.slice(photocab.lastIndexOf('/')));
    const arrived = async () => (await this.doctorAccount.latest()).photos?.some(isThis);
    const others = () => this.photos().filter((one) => !isThis(one));
    // The photo shows at once, and goes again if the server doesn't take it.
    this.doctorAccount.edit({ photos: [...others(), photocab] });
    try {
      if (!earlier || !(await arrived())) await this.requests.write('doctorInfos/', { action: 'edit', id, photocab }, { arrived });
      this.unanswered.delete(photo);
    } catch (error) {
      this.doctorAccount.edit({ photos: others() });
      throw error;
    }
  }

  /** The pictures one by one, where the doctor can delete them. */
  async showImage(index: number): Promise<void> {
    await this.popUps.pictures(this.photos(), { index, remove: (photo) => this.delete(photo) }).closed;
  }

  private async delete(photo: string): Promise<boolean> {
    const sure = await this.popUps.ask({
      title: 'Confirmer!',
      text: 'Êtes-vous certain de vouloir supprimer cette photo ?',
      yes: 'Oui',
      no: 'Non',
      destroys: true,
      dir: 'ltr',
    });
    if (!sure) return false;
    try {
      await this.doctorAccount.save({ delphoto: photo });
    } catch {
      return false;
    }
    this.doctorAccount.edit({ photos: this.photos().filter((other) => other !== photo) });
    void this.popUps.toast('Photo supprimée avec succès');
    return true;
  }
}
