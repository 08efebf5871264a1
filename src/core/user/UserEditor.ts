import type { Outcome } from '#core/base/Deferred';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { IUser } from './IUser';
import type { IUserEditor } from './IUserEditor';

/** What the server takes besides the login and password, by its own names. */
const readContact = (user: IUser) => ({
  email: user.getEmail(),
  workphone: user.getWorkPhone(),
  smsphone: user.getMobilePhone(),
  lastname: user.getLastName(),
  firstname: user.getFirstName(),
  midname: user.getMidName(),
  company: user.getCompany(),
});

type Contact = ReturnType<typeof readContact>;

/** Sends the edited login, password and contact data to the server, and writes what it accepts to the user. */
export class UserEditor implements IUserEditor {
  static {
    Classes.createClass(UserEditor, 'core.user.UserEditor');
  }

  private m_login?: string;
  private m_pass?: string;
  private m_homePhone?: string;
  private readonly m_contact: Contact;

  constructor(private readonly m_user: IUser) {
    this.m_login = m_user.getLogin();
    this.m_homePhone = m_user.getHomePhone();
    this.m_contact = readContact(m_user);
  }

  getUser(): IUser {
    return this.m_user;
  }

  getLogin(): string | undefined {
    return this.m_login;
  }

  setLogin(login: string): void {
    this.m_login = login;
  }

  getPass(): string | undefined {
    return this.m_pass;
  }

  setPass(pass: string | undefined): void {
    this.m_pass = pass;
  }

  getFirstName(): string | undefined {
    return this.m_contact.firstname;
  }

  setFirstName(firstName: string): void {
    this.m_contact.firstname = firstName;
  }

  getLastName(): string | undefined {
    return this.m_contact.lastname;
  }

  setLastName(lastName: string): void {
    this.m_contact.lastname = lastName;
  }

  getMidName(): string | undefined {
    return this.m_contact.midname;
  }

  setMidName(midName: string): void {
    this.m_contact.midname = midName;
  }

  getCompany(): string | undefined {
    return this.m_contact.company;
  }

  setCompany(company: string): void {
    this.m_contact.company = company;
  }

  getEmail(): string | undefined {
    return this.m_contact.email;
  }

  setEmail(email: string): void {
    this.m_contact.email = email;
  }

  getMobilePhone(): string | undefined {
    return this.m_contact.smsphone;
  }

  setMobilePhone(mobilePhone: string): void {
    this.m_contact.smsphone = mobilePhone;
  }

  getHomePhone(): string | undefined {
    return this.m_homePhone;
  }

  setHomePhone(homePhone: string): void {
    this.m_homePhone = homePhone;
  }

  getWorkPhone(): string | undefined {
    return this.m_contact.workphone;
  }

  setWorkPhone(workPhone: string): void {
    this.m_contact.workphone = workPhone;
  }

  commit(): Outcome<[], RequestFailure> {
    return this.save();
  }

  save(): Outcome<[], RequestFailure> {
    // What is edited while the server thinks is not what it accepts.
    const [login, pass] = [this.m_login, this.m_pass];
    const contact = { ...this.m_contact };
    const data = {
      login,
      sessionid: this.m_user.getSessionId(),
      ...contact,
      ...(pass && { password: pass }),
    };
    return hvAjax(accountUrls.USER_UPDATE, { data }).then(() => this.doCommit(contact, login, pass));
  }

  /** The home phone stays as it was: the server takes none. So does the password until he signs in anew. */
  private doCommit(contact: Contact, login?: string, pass?: string): void {
    const user = this.m_user;
    if (login) {
      user.setLogin(login);
      user.getUserLoader().changeLoginPass(login, pass);
    }
    user.__setFirstName(contact.firstname);
    user.__setLastName(contact.lastname);
    user.__setMidName(contact.midname);
    user.__setCompany(contact.company);
    user.__setEmail(contact.email);
    user.__setMobilePhone(contact.smsphone);
    user.__setWorkPhone(contact.workphone);
  }
}
